#include "modes/challenges/ChallengeCanvasController.h"

#include "core/defines/Constants.h"
#include "core/sound/SoundManager.h"
#include "data/tables/ChallengeData.h"
#include "data/tables/GameDataReader.h"
#include "engine/files/Preferences.h"
#include "engine/reflection/Reflect.h"
#include "engine/scenes/GameObject.h"
#include "engine/scenes/Scenes.h"
#include "engine/time/GameSpeed.h"
#include "engine/time/Routine.h"
#include "engine/time/Tweens.h"
#include "engine/ui/OpacityGroup.h"
#include "modes/challenges/ChallengeButtonsView.h"
#include "modes/challenges/ChallengeDetailsView.h"
#include "modes/challenges/ChallengeDownloads.h"
#include "modes/challenges/ChallengeStart.h"
#include "modes/challenges/TierListScreen.h"
#include "modes/challenges/UserChallengePrefs.h"
#include "ui/SceneParts.h"
#include "ui/popup/PopupBuilder.h"
#include "user/bars/SinglePlayerDetailsView.h"
#include "user/manager/GameManager.h"
#include "user/manager/StadiumScenes.h"

#include <fmt/format.h>

REFLECT(ChallengeCanvasController)
{
    Base<Orvel::UI::StateMachine>();
    FIELD(m_MainBgPanel);
}

void ChallengeCanvasController::OnStart()
{
    // The tables are missing only if this scene was started directly.
    if (GameDataReader& tables = GameDataReader::Instance(); tables.GetChallengesData().empty())
        tables.LoadData();
    OpenNewChallenges();
    GameSpeed::Get().SetTimeScale(1);
    SoundManager::Instance().PlayMainMenuSound();
    InitializeStateMachine();
    stateChangeObservable().Subscribe(this, &ChallengeCanvasController::OnScreenChanged);

    const UserChallengePrefs prefs   = LoadChallengePrefs();
    const int                marked  = GetMarkedChallenge();
    const int                tier    = GameDataReader::Instance().GetTierNoForChallenge(marked);
    const bool               hasNext = prefs.currentChallengeNo <= GameDataReader::Instance().GetNoOfChallenges();
    if (marked > 0 && hasNext && prefs.currentChallengeNo == marked + 1 && prefs.currentTierNumber == tier)
        OpenTier(tier);
    else
    {
        SetMarkedChallenge(0);  // the walk to the next one is only shown right after a win
        SwitchState<TierListScreen>();
    }
    if (!prefs.isWelcomeScreenShown)
        ShowWelcome();
}

void ChallengeCanvasController::ShowWelcome() const
{
    const auto remember = [] {
        UserChallengePrefs prefs   = LoadChallengePrefs();
        prefs.isWelcomeScreenShown = true;
        SaveChallengePrefs(prefs);
        Preferences::Get().SetInt(Defines::kIsNewUserPrefsKey, 0);
    };
    Orvel::UI::PopupBuilder::Reset()
        .SetTitle("CHALLENGES")
        .SetDescription("Each one is a match that others have begun. Reach what is asked. Balls to spare, boundaries and "
                        "wickets in hand bring more stars. Stars open the next tier.")
        .SetButton("OK", remember)
        .SetBackHandler(remember)
        .Show();
}

void ChallengeCanvasController::ShowHeader(GameObject& screen, int tier, int flyingStars)
{
    if (auto* header = screen.GetBelow<Orvel::UI::SinglePlayerDetailsView>())
        header->InitUIForChallengeMode(tier > 0 ? fmt::format("CHALLENGE TIER {}", tier) : "",
                                       LoadChallengePrefs().totalStarsEarned - flyingStars);
}

void ChallengeCanvasController::OpenTier(int tier)
{
    m_Tier = tier;
    SwitchState<ChallengeButtonsView>();
    StartRoutine(ShowGround(tier));
}

void ChallengeCanvasController::OpenChallenge(int challengeNo)
{
    m_Challenge = challengeNo;
    SwitchState<ChallengeDetailsView>();
}

// The ground of the tier's first challenge whose stadium is on this device.
std::string ChallengeCanvasController::ChooseGround(int tier) const
{
    const GameDataReader& tables = GameDataReader::Instance();
    const GameManager&    game   = *GameManager::Instance();
    const TierData*       row    = tables.GetChallengeTierData(tier);
    for (int number = row ? row->challengeStartNo : 1; row && number <= row->challengeEndNo; ++number)
        if (const std::optional<Match_Settings> match = tables.GetChallengeMatchSettingsWithNo(number))
            if (const std::string scene = GetStadiumSceneName(match->stadium, game.ActiveMemoryTier, match->stadiumMode);
                Scenes::Get().GetExists(scene))
                return scene;
    return "";
}

// Over the ground, lists and the store would be hard to read.
void ChallengeCanvasController::OnScreenChanged(const Handle<IUIState>&)
{
    const IUIState* screen = CurrentState();
    const bool      isOverGround =
        dynamic_cast<const ChallengeButtonsView*>(screen) || dynamic_cast<const ChallengeDetailsView*>(screen);
    ShowBackground(!isOverGround || m_IsGroundComing);
}

void ChallengeCanvasController::ShowBackground(bool isShown)
{
    constexpr float RevealSeconds = 0.2f, HideSeconds = 0.5f;

    if (isShown == m_IsBackgroundShown)
        return;
    m_IsBackgroundShown = isShown;
    GameObject&   panel = *m_MainBgPanel.Get();
    OpacityGroup& light = panel.GetOrAdd<OpacityGroup>();
    Tweens::Get().StopGroup(&panel);
    panel.SetActive(true);
    TweenOptions options{ .ease = Ease::InOutExpo, .group = &panel };
    if (!isShown)
        options.onEnd = [&panel] { panel.SetActive(false); };
    Tweens::Get().Start({ light, &OpacityGroup::GetAlpha, &OpacityGroup::SetAlpha, isShown ? 1.0f : 0.0f,
                          isShown ? RevealSeconds : HideSeconds, std::move(options) });
}

Routine ChallengeCanvasController::ShowGround(int tier)
{
    const std::string ground = ChooseGround(tier);
    if (ground.empty() || ground == m_Ground)
        co_return;
    m_IsGroundComing = true;
    OnScreenChanged({});
    if (!m_Ground.empty())
        Scenes::Get().Unload(m_Ground);
    m_Ground                              = ground;
    const std::shared_ptr<SceneLoad> load = Scenes::Get().LoadOnTop(ground);
    while (!load->GetIsDone())
        co_await NextPass();
    m_IsGroundComing = false;
    OnScreenChanged({});
}
