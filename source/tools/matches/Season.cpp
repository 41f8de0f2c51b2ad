/*
 * Plays a season of matches through the game's own screens, in a single engine that is advanced
 * frame by frame. PlaySeason opens the game and fills the purse, then lets a SeasonPlayer go
 * through the planned matches and, without a filter, the highlights. RunUntil drives all waiting:
 * it runs frames, counts replays, taps buttons that lead on, and gives up after too long without a
 * ball. Results, counts and problems, including logged errors, gather in one SeasonReport.
 */
#include "tools/matches/Season.h"

#include "core/defines/SceneDefines.h"
#include "data/tables/GameDataReader.h"
#include "engine/ErrorWatch.h"
#include "engine/app/Engine.h"
#include "engine/files/TemporaryFolder.h"
#include "engine/reflection/Reflect.h"
#include "engine/scenes/GameObject.h"
#include "engine/scenes/Scenes.h"
#include "engine/time/Clock.h"
#include "engine/ui/Control.h"
#include "engine/ui/Ui.h"
#include "match/bowling/BowlerController.h"
#include "match/gameplay/Commands.h"
#include "match/gameplay/GamePlayController.h"
#include "match/gameplay/MatchEvents.h"
#include "match/gameplay/MatchFlow.h"
#include "match/gameplay/MatchInfo.h"
#include "match/gameplay/MatchVisibility.h"
#include "presentation/replays/HighlightsManager.h"
#include "presentation/replays/ReplayManager.h"
#include "tools/matches/SeasonMatches.h"
#include "tools/matches/UnattendedMatch.h"
#include "user/manager/GameManager.h"
#include "user/profile/UserProfile.h"

#include <fmt/format.h>
#include <mutex>

// RunInChildren passes reports between processes as JSON, so a field must be listed here to reach
// the parent.
REFLECT(SeasonReport)
{
    FIELD(matches);
    FIELD(problems);
    FIELD(balls);
    FIELD(replays);
    FIELD(reviews);
}

namespace
{
constexpr double SeasonFrameSeconds = 0.08;  // ten simulation steps; results don't depend on it
// Every 0.4 s of engine time, which leaves a screen some frames to react to the last tap.
constexpr int    FramesBetweenTaps  = 5;
// 7200 frames of 0.08 s are 576 s, a little under ten minutes.
constexpr int    MostIdleFrames     = 10 * 60 * 12;  // ten minutes without a ball
constexpr int    FramesInTheMenu    = 40;
constexpr int    Plenty             = 100'000;

// Buttons that continue, wherever they are visible.
constexpr const char* WaysOn[] = { "TakeDRSBtn", "OK",    "YES",       "Get rewards", "Continue", "Next",
                                   "Play",       "Heads", "ChooseBat", "Answer1",     "GiveUp",   "Button" };

// As on the pause screen, which can only open while its button is visible.
bool GetCanAutoPlay(const GamePlayController& play)
{
    return !play.GetIsBallDead() && !play.GetIsReplay() && !play.GetBowlerController()->GetIsBowlingStarted() &&
           !play.GetVisibility().GetIsHidden(Sight::PauseButton);
}

// No questions while a ball is in the air, live or in a replay.
bool GetIsBallOnItsWay()
{
    const GamePlayController* play = GamePlayController::Instance();
    return play && !play->GetIsBallDead() && play->GetBowlerController() && play->GetBowlerController()->GetIsBowlingStarted();
}

// For the message about a match that is stuck: the names show which screen it was left on.
std::string ListWhatIsInSight()
{
    std::string names;
    for (Control* control : GameObject::FindAll<Control>())
        if (Ui::Get().Find(control->GetGameObject().GetName()))
            names += control->GetGameObject().GetName() + " ";
    return names;
}
}

void SeasonPlayer::Play(const SeasonMatch& match)
{
    // Set before the match begins, so that errors logged while it opens already carry its name.
    m_Name      = match.name;
    // A skip that the last match asked for but never got must not carry over into this one.
    m_IsSkipDue = false;
    match.begin();
    if (!RunUntil([] { return GamePlayController::Instance() != nullptr; }))
        return Report("It doesn't open.");
    GamePlayController& play = *GamePlayController::Instance();
    JoinMatch({}, play);
    MatchEvents::Get().onBallScored.Add(play, [&](const BallScored& ball) { OnBallScored(ball, match); });

    std::string result;
    const bool  hasEnded = RunUntil([&] {
        // Must come first: once another scene has replaced the match, `play` refers to an object
        // that is gone. The address is only compared, so this test is still valid then.
        if (GamePlayController::Instance() != &play)
            return true;
        // Copied while the match is still open, because the settlement can't be read after it
        // closes. The loop goes on until the screens after the result have led out of the match.
        if (const Settlement* settlement = play.GetFlow().GetSettlement())
            result = DescribeResult(*settlement);
        else if (m_IsSkipDue && GetCanAutoPlay(play))
        {
            // One skip for each request, so the person plays real balls again before the next. The
            // flag is only ever set for a match with `autoPlay`, which makes the dereference
            // valid.
            m_IsSkipDue = false;
            play.GetFlow().Simulate(*match.autoPlay);
        }
        return false;
    });
    // An empty result means that the match closed without a settlement. Loading the menu gives the
    // next match a place to start from.
    if (!hasEnded || result.empty())
    {
        Report("It has no end. In sight: " + ListWhatIsInSight());
        GameManager::Instance()->LoadLevelAsync(Defines::SceneID::MAIN_MENU);
    }
    else
        m_Report.matches.push_back(fmt::format("{}: {}", match.name, result));

    // The menu after a match may first show news.
    for (int frame = 0; frame < FramesInTheMenu; ++frame)
        RunFrame();
}

void SeasonPlayer::ShowHighlights()
{
    m_Name                                    = "Highlights";
    const std::vector<HighlightsSummary> list = ListHighlights();
    std::optional<HighlightsData>        data = list.empty() ? std::nullopt : LoadHighlights(list.front().number);
    if (!data)
        return Report("There are none.");
    HighlightsManager::RunHighlights(std::move(*data));
    // The first wait is needed because nothing has opened yet: the second alone would be true at
    // once, and the highlights would never be watched.
    if (!RunUntil([] { return GamePlayController::Instance() != nullptr; }) ||
        !RunUntil([] { return GamePlayController::Instance() == nullptr; }))
        Report("They have no end.");
}

void SeasonPlayer::Report(std::string_view problem)
{
    // Problems come from the player and from the callback of ErrorWatch, and the lock keeps two of
    // them from being added at once.
    const std::lock_guard lock(m_Mutex);
    m_Report.problems.push_back(fmt::format("{}, ball {}: {}", m_Name, m_Report.balls, problem));
}

void SeasonPlayer::RunFrame()
{
    m_Engine.RunFrame(SeasonFrameSeconds);
    if (onFrame)
        onFrame();
}

bool SeasonPlayer::RunUntil(const std::function<bool()>& isDone)
{
    // The counter is a member so that OnBallScored can set it back during a frame. The limit
    // therefore applies to the time since the last ball, not to the whole match, which may be far
    // longer.
    for (m_IdleFrames = 0; !isDone(); ++m_IdleFrames)
    {
        if (m_IdleFrames > MostIdleFrames)
            return false;
        RunFrame();
        const bool isReplay = ReplayManager::Instance().isReplay;
        // Counts only the change from live to replay, so a replay of 30 frames is one. The last
        // state is a member, and a replay that goes on into another call isn't counted twice.
        m_Report.replays += isReplay && !m_IsReplay ? 1 : 0;
        m_IsReplay = isReplay;
        if (m_IdleFrames % FramesBetweenTaps == 0 && !GetIsBallOnItsWay())
            TapWhatLeadsOn();
    }
    return true;
}

void SeasonPlayer::TapWhatLeadsOn()
{
    // If the match starts with a ball, its bowler may have waited for a tap since before the person joined.
    if (const GamePlayController* play = GamePlayController::Instance();
        play && play->GetBowlerController() && play->GetBowlerController()->GetIsWaitingForTap())
        return play->GetCommands().Push(ContinueCommand{});
    // The search may find a label inside a button, so the control is looked for among its parents.
    // False if it is absent or takes no input, and the next way is then tried.
    const auto press = [](const std::string& nameOrWords) {
        const std::optional<Ui::Found> found   = Ui::Get().Find(nameOrWords);
        Control*                       control = found ? found->object->GetInParents<Control>() : nullptr;
        if (!control || !control->GetTakesInput())
            return false;
        control->Press();
        return true;
    };
    // Only the first button that works is pressed, so the order in WaysOn is the priority.
    for (const char* way : WaysOn)
        if (press(way))
        {
            // Compares pointers into the array, so the review button must stay its first entry.
            m_Report.reviews += way == WaysOn[0] ? 1 : 0;
            return;
        }
    // The opening batsmen must be chosen.
    m_Row = m_Row % 11 + 1;
    // The row goes from 1 to 11 and then back to 1, one step for each call that finds no other
    // button. A batsman who can't be chosen thus holds things up for one tap only.
    press(fmt::format("P{}", m_Row));
}

void SeasonPlayer::OnBallScored(const BallScored& ball, const SeasonMatch& match)
{
    // Simulated balls also count as progress, so this comes before they are sorted out. Without
    // the return below, an over that was simulated would ask for the next skip itself.
    m_IdleFrames = 0;
    if (ball.isSimulated)
        return;
    ++m_Report.balls;
    // Once set, it stays so over later balls, because auto-play may not be possible at the end of
    // the over. Play clears it.
    m_IsSkipDue = m_IsSkipDue || (match.autoPlay && ball.isOverComplete);
}

bool OpenSeason(Engine& engine)
{
    GameObject::Create("GameManager").Add<GameManager>();
    engine.RunFrame(0);
    return GameDataReader::Instance().LoadData();
}

// Only raises what is too low: 20 coins become 100,000, but 250,000 stay. Matches can then be
// entered without running out of currency.
void FillPurse()
{
    for (const Wallet currency : { Wallet::Coins, Wallet::Gems, Wallet::Tickets })
        if (UserWallet& wallet = GameManager::Instance()->GetUserWallet(); wallet.Get(currency) < Plenty)
            wallet.Set(currency, Plenty);
    GameManager::Instance()->SaveUserProfileData();
}

SeasonReport PlaySeason(std::uint64_t season, const std::filesystem::path& resources, std::string_view only)
{
    // The order matters, as these are destroyed from the last to the first: the watch stops before
    // its player is gone, and the engine closes before its data folder is removed.
    SeasonReport          report;
    const TemporaryFolder folder;
    Engine                engine({ .resourceFolders = { resources }, .dataFolder = folder.GetPath(), .seed = season });
    SeasonPlayer          player(engine, report);
    const ErrorWatch      errors([&player](std::string_view message) { player.Report(fmt::format("Logged: {}", message)); });
    if (!OpenSeason(engine))
        return report;
    FillPurse();
    // An empty `only` is the start of every name, so without the option all matches are played.
    for (const SeasonMatch& match : PlanSeason(season))
        if (match.name.starts_with(only))
            player.Play(match);
    // The data folder starts out new, so a filtered season may have saved no highlights, and
    // ShowHighlights would report that as a problem.
    if (only.empty())
        player.ShowHighlights();
    return report;
}
