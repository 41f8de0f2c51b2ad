/*
 * Starts a new player's first match and notices when it is over. Begin creates an object that
 * listens for loaded scenes, then sets up a quick match and loads it. OnSceneLoaded waits for the
 * main menu, where it ends the special mode, moves the profile on to the next state and saves.
 * GetIsDue reads that same state, so the match stays due until the menu is reached.
 */
#include "app/startup/FirstMatch.h"

#include "core/settings/Settings.h"
#include "engine/Log.h"
#include "engine/files/Preferences.h"
#include "engine/reflection/Reflect.h"
#include "engine/scenes/GameObject.h"
#include "engine/scenes/Scenes.h"
#include "user/manager/GameManager.h"
#include "user/profile/UserProfile.h"

REFLECT(FirstMatch)
{}

namespace
{
constexpr const char* IsNewUserKey = "IsNewUser";
}

bool FirstMatch::GetIsDue()
{
    const FTUEState state = GameManager::Instance()->GetUserProfile().currentFTUEState;
    return state == FTUEState::None || state == FTUEState::Gameplay_BattingBowling;
}

void FirstMatch::Begin()
{
    GameObject& object = GameObject::Create("First match");
    // The match is a scene of its own: without this, the object would go with the old scene and
    // not hear of the menu.
    object.KeepAcrossScenes();
    Scenes::Get().onLoaded.Add(&object.Add<FirstMatch>(), &FirstMatch::OnSceneLoaded);

    Preferences::Get().SetInt(IsNewUserKey, 1);
    Settings::SetIsOn(Settings::Switch::Commentary, false);  // it would distract from the hints

    GameManager& game = *GameManager::Instance();
    game.SetGameMode(Defines::GameMode::QUICK_MATCH);
    game.SetMatchType(Defines::MatchType::NORMAL);
    game.Reset();
    game.isFTUEPlaying       = true;
    game.skipsFirstSelection = true;
    game.LoadLevelAsync(Defines::SceneID::GAMEPLAY, false);
}

void FirstMatch::OnSceneLoaded(const std::string& scene)
{
    if (scene != Defines::GetSceneName(Defines::SceneID::MAIN_MENU))
        return;

    GameManager& game                      = *GameManager::Instance();
    game.isFTUEPlaying                     = false;
    game.GetUserProfile().currentFTUEState = FTUEState::Legend_MainMenu;
    Settings::SetIsOn(Settings::Switch::Commentary, true);
    if (!game.SaveUserProfileData() || !Preferences::Get().SaveNow())
        Log::Warning("The end of the first match is not saved: the next start may begin with it again.");
    // Done last, and only once: later visits to the menu must not set the profile's state back to
    // Legend_MainMenu.
    GetGameObject().Destroy();
}
