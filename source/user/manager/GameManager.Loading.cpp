#include "user/manager/GameManager.h"

#include "core/defines/GameEntryPrefs.h"
#include "engine/Log.h"
#include "engine/input/Input.h"
#include "engine/resources/Resources.h"
#include "engine/scenes/GameObject.h"
#include "engine/scenes/Scenes.h"
#include "engine/scenes/Template.h"
#include "engine/time/Scheduler.h"
#include "ui/framework/ResuableUIContainer.h"
#include "user/downloads/DLCFileManager.h"
#include "user/downloads/DLCPopView.h"
#include "user/loading/UILoadingScreen.h"

namespace
{
constexpr const char* LoadingScreenPath    = "UI/LoadingScreens/LoadingUICanvas";
constexpr float       SecondsToCoverScreen = 0.5f;
constexpr float       ProgressBeforeLoad   = 0.7f;  // a scene loads within one long frame, so the bar moves before and after it

// What was downloaded of a ground stays open while a match is played on it. False if it is missing or damaged.
bool OpenGround(Defines::SceneID scene, const std::optional<MatchSettings>& match)
{
    DLCFileManager& downloads = DLCFileManager::Instance();
    downloads.unloadAssetBundles();
    return scene != Defines::SceneID::GAMEPLAY || !match ||
           downloads.OpenStadium(static_cast<StadiumTags>(match->stadium), static_cast<StadiumMode>(match->stadiumMode));
}

// The nets have a ground too, so they have a twin with smaller pictures, as all grounds do.
std::string GetSceneName(Defines::SceneID scene, MemoryTier memory)
{
    const bool isSmall = scene == Defines::SceneID::NETS && memory != MemoryTier::MemoryTier1;
    return std::string(Defines::GetSceneName(scene)) + (isSmall ? "Low" : "");
}

// Play has a stick and buttons for two thumbs. In menus a second finger would open a second screen.
bool GetUsesTwoFingers(Defines::SceneID scene)
{
    return scene == Defines::SceneID::GAMEPLAY || scene == Defines::SceneID::NETS || scene == Defines::SceneID::MUSEUM;
}
}

void GameManager::LoadLevelAsync(Defines::SceneID scene, bool isLoginToMainMenu)
{
    const std::string name = GetSceneName(scene, ActiveMemoryTier);
    if (!Scenes::Get().GetExists(name))
        return Log::Error("There is no scene " + name + ": the player stays where he is.");
    // The second tap on a card asks for what is on its way.
    if (m_IsLoadingLevel)
        return;
    if (!OpenGround(scene, m_MatchTerms.entry.matchSettings))
        return ResuableUIContainer::Show<Orvel::UI::DLCPopView>()->UpdateView(
            Orvel::UI::DLCPopView::popupType::Match, { static_cast<StadiumTags>(m_MatchTerms.entry.matchSettings->stadium) });
    m_IsLoadingLevel = true;
    // The new scene may be left as soon as it is there: its match may have ended during the loading.
    Scenes::Get().onLoaded.RemoveAll(this);
    Scenes::Get().onLoaded.Add(*this, [this, name](const std::string& loaded) { m_IsLoadingLevel &= loaded != name; });
    Scheduler::Get().Start(LoadLevel(scene, isLoginToMainMenu),
                           { .segment = Segment::RealTime, .owner = Handle<GameObject>(&GetGameObject()) });
}

Routine GameManager::LoadLevel(Defines::SceneID scene, bool isLoginToMainMenu)
{
    UILoadingScreen* screen = GetUILoadingScreen();
    // The start-up has a bar of its own, which is full by now.
    if (screen)
        screen->SetActiveLoadingScreen(isLoginToMainMenu ? 1.0f : 0.0f);
    if (screen && !isLoginToMainMenu)
    {
        screen->SetProgressionOfLoading(ProgressBeforeLoad);
        co_await RealSeconds(SecondsToCoverScreen);
    }

    // A match lies on top of its ground.
    const std::string                name    = GetSceneName(scene, ActiveMemoryTier);
    const bool                       isMatch = scene == Defines::SceneID::GAMEPLAY && m_MatchTerms.entry.matchSettings;
    const std::shared_ptr<SceneLoad> ground  = isMatch ? Scenes::Get().Load(GetStadiumSceneName()) : nullptr;
    const std::shared_ptr<SceneLoad> load    = isMatch ? Scenes::Get().LoadOnTop(name) : Scenes::Get().Load(name);
    while (!load->GetIsDone())
        co_await NextPass();
    Input::Get().SetMultiTouch(GetUsesTwoFingers(scene));
    co_await NextPass();  // the first frame of a scene takes long, too
    if (UILoadingScreen* shown = m_UILoadingScreen.Get(); shown && !m_IsLoadingLevel)
        shown->ResetLoading();
}

UILoadingScreen* GameManager::GetUILoadingScreen()
{
    if (!m_UILoadingScreen)
        if (const std::shared_ptr<Template> look = Resources::Get().Load<Template>(LoadingScreenPath))
            m_UILoadingScreen = look->Instantiate().Get<UILoadingScreen>();
    UILoadingScreen* screen = m_UILoadingScreen.Get();
    if (screen)  // a new tip each time, because the screen lives until the game is closed
        screen->ShowTip(Has(GetMatchType(), Defines::MatchType::MULTIPLAYER));
    return screen;
}
