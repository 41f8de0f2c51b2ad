#include "tools/monkey/Kills.h"

#include "core/defines/SceneDefines.h"
#include "core/settings/ServerAddress.h"
#include "engine/ErrorWatch.h"
#include "engine/Random.h"
#include "engine/app/Engine.h"
#include "engine/files/Files.h"
#include "engine/files/TemporaryFolder.h"
#include "engine/reflection/Json.h"
#include "engine/reflection/Reflect.h"
#include "engine/scenes/Scenes.h"
#include "match/gameplay/GamePlayController.h"
#include "match/gameplay/MatchFlow.h"
#include "modes/challenges/ChallengeStart.h"
#include "modes/legend/LegendMatch.h"
#include "modes/tournaments/Tournaments.h"
#include "modes/tutorial/GameplayTutorial.h"
#include "tools/matches/ManyRuns.h"
#include "tools/matches/Season.h"
#include "tools/matches/SeasonMatches.h"
#include "tools/monkey/Monkey.h"
#include "tools/monkey/Progress.h"
#include "user/manager/GameManager.h"

#include <chrono>
#include <csignal>
#include <fmt/format.h>
#include <thread>

REFLECT(KillReport)
{
    FIELD(kills);
    FIELD(problems);
}

namespace
{
constexpr int FramesUntilKilled       = 12'000;  // sixteen minutes
constexpr int VisitsFramesUntilKilled = 3'000;
constexpr int MostFramesInDoubt       = 60;

// In modes without a match, a Monkey taps at random.
constexpr const char* Visited[] = {
    "Tutorial", "Mode_Nets", "Auction", "Quiz", "UI_Multiplayer_Home", "UI_TournamentMenuScene", "UI_ChallengeMode"
};

// As the menus of each mode do
void GoOnWithMatch(const MatchKind& kind)
{
    if (kind.gameMode == Defines::GameMode::LEGEND_MODE)
        return PlayLegendMatch(kind.legendaryCampaignID, kind.legendaryMatchID, LegendStart::GoOn);
    if (kind.gameMode == Defines::GameMode::CHALLENGE_MODE)
    {
        std::ignore = StartChallenge(kind.currentChallengeNumber, ChallengeStart::GoOn);
        return;
    }
    if (kind.gameMode == Defines::GameMode::TOURNAMENT)
        Tournaments::Instance().setTournamentType(kind.tournamentType);
    GameManager& game = *GameManager::Instance();
    game.SetMatchKind(kind);
    game.Initialize(false, {}, false);
    game.LoadLevelAsync(Defines::SceneID::GAMEPLAY);
}

class Victim
{
public:
    Victim(const std::filesystem::path& folder, std::uint64_t seed, const KillReport& before)
        : m_Folder(folder)
        , m_Seed(seed)
        , m_Place(before.kills.empty() ? "New player" : before.kills.back())
    {}

    // Only returns if there is no such mode; otherwise the process is killed.
    void Play(std::size_t mode, const std::filesystem::path& resources)
    {
        const ErrorWatch errors([this](std::string_view message) { Report(fmt::format("Logged: {}", message)); });
        Engine           engine({ .resourceFolders = { resources }, .dataFolder = m_Folder / "player", .seed = m_Seed + mode });
        ServerAddress::Remember("off");
        if (!OpenSeason(engine))
            return Write();
        CompareWithLastTime();
        FillPurse();

        const std::vector<SeasonMatch> matches = PlanSeason(m_Seed);
        Random                         random(m_Seed * 100 + mode);
        if (mode < matches.size())
            PlayMatch(engine, matches[mode], random.Int(1, FramesUntilKilled), random.Int(0, MostFramesInDoubt));
        else if (mode - matches.size() < std::size(Visited))
            Visit(engine, Visited[mode - matches.size()], random.Int(1, VisitsFramesUntilKilled));
        Write();
    }

    // The match in which the last process was killed, until a ball of it is scored. Does nothing without one.
    void GoOn(const std::filesystem::path& resources)
    {
        const ErrorWatch errors([this](std::string_view message) { Report(fmt::format("Logged: {}", message)); });
        Engine           engine({ .resourceFolders = { resources }, .dataFolder = m_Folder / "player", .seed = m_Seed });
        ServerAddress::Remember("off");
        Progress seen;
        if (const std::optional<std::string> text = ReadTextFile(m_Folder / "seen");
            !OpenSeason(engine) || !text || !ReadJson(*text, seen).empty() || seen.matchName.empty())
            return;
        CompareWithLastTime();
        m_Place += ", gone on with";
        SeasonReport report;
        SeasonPlayer player(engine, report);
        player.onFrame = [&] {
            if (report.balls == 0)
                return;
            const float scored = GamePlayController::Instance()->GetFlow().GetLastBall().values.ball;
            if (seen.ballInDoubt > 0 && seen.ballInDoubt != scored)
                Report("The ball that had ended before the kill was bowled again.");
            Die(report.balls);
        };
        player.Play({ m_Place, [&seen] { GoOnWithMatch(seen.matchKind); }, std::nullopt });
        for (const std::string& problem : report.problems)
            Report(problem);
        Die(report.balls);
    }

private:
    // Chance seldom kills the game while a ball is in doubt, so every match waits for that.
    void PlayMatch(Engine& engine, const SeasonMatch& match, int frames, int framesInDoubt)
    {
        m_Place = match.name;
        SeasonReport report;
        SeasonPlayer player(engine, report);
        player.onFrame = [&] {
            if (--frames <= 0 && (framesInDoubt == 0 || (GetIsBallInDoubt() && --framesInDoubt == 0)))
                Die(report.balls);
        };
        player.Play(match);
        for (const std::string& problem : report.problems)
            Report(problem);
        Die(report.balls);
    }

    void Visit(Engine& engine, const char* place, int frames)
    {
        m_Place = place;
        if (std::string_view(place) == "Tutorial")
            GameplayTutorial::Begin();
        else
            Scenes::Get().Load(place);
        for (Monkey monkey(m_Seed, ""); frames > 0 && !engine.GetIsQuitting(); --frames)
        {
            monkey.Act();
            engine.RunFrame(1.0 / 60);
        }
        Die(0);
    }

    void CompareWithLastTime()
    {
        Progress seen;
        if (const std::optional<std::string> text = ReadTextFile(m_Folder / "seen"); text && ReadJson(*text, seen).empty())
            for (const std::string& loss : FindLosses(seen))
                Report("After the start. " + loss);
    }

    [[noreturn]] void Die(int balls)
    {
        constexpr auto TimeUntilSaved = std::chrono::milliseconds(100);  // as long as a player needs to see a reward
        // None while one player replaces another, because the progress may be deleted.
        std::filesystem::remove(m_Folder / "seen");
        if (const std::optional<Progress> seen = SeeProgress(); seen && !WriteFile(m_Folder / "seen", WriteJson(*seen)))
            Report("What was seen can't be written.");
        m_Report.kills.push_back(fmt::format("{}, after {} balls", m_Place, balls));
        Write();
        std::this_thread::sleep_for(TimeUntilSaved);
        std::raise(SIGKILL);
        std::abort();
    }

    void Report(std::string_view problem) { m_Report.problems.push_back(fmt::format("{}: {}", m_Place, problem)); }
    void Write() const { (void)WriteFile(m_Folder / "report", WriteJson(m_Report)); }

    const std::filesystem::path& m_Folder;
    const std::uint64_t          m_Seed;
    std::string                  m_Place;
    KillReport                   m_Report;
};

// False if nobody was killed.
bool TakeReport(const std::filesystem::path& folder, int end, KillReport& all)
{
    KillReport                       report;
    const std::optional<std::string> text = ReadTextFile(folder / "report");
    std::filesystem::remove(folder / "report");
    if (!text || !ReadJson(*text, report).empty() || (WIFSIGNALED(end) && WTERMSIG(end) != SIGKILL))
        report.problems.push_back(fmt::format("It has crashed after {}.", all.kills.empty() ? "the start" : all.kills.back()));
    all.kills.insert(all.kills.end(), report.kills.begin(), report.kills.end());
    all.problems.insert(all.problems.end(), report.problems.begin(), report.problems.end());
    return !report.kills.empty();
}
}

KillReport KillInEveryMode(std::uint64_t seed, const std::filesystem::path& resources)
{
    const TemporaryFolder       folder;
    const std::filesystem::path path = folder.GetPath();
    KillReport                  all;
    for (std::size_t mode = 0;; ++mode)
    {
        const int end = RunInProcess({}, [&] { Victim(path, seed, all).Play(mode, resources); });
        if (!TakeReport(path, end, all))
            return all;
        if (const int resumed = RunInProcess({}, [&] { Victim(path, seed, all).GoOn(resources); }); resumed != 0)
            TakeReport(path, resumed, all);
    }
}
