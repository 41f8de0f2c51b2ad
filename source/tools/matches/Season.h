#pragma once

#include <cstdint>
#include <filesystem>
#include <functional>
#include <mutex>
#include <string>
#include <string_view>
#include <vector>

class Engine;
struct BallScored;
struct SeasonMatch;

struct SeasonReport
{
    std::vector<std::string> matches;  // finished matches, with their results
    std::vector<std::string> problems;
    int                      balls   = 0;
    int                      replays = 0;
    int                      reviews = 0;  // that the player asked for
};

// Plays matches like a person who watches everything: all screens, cut scenes, replays and reviews, from the toss to the reward
// and back to the menu.
class SeasonPlayer
{
public:
    SeasonPlayer(Engine& engine, SeasonReport& report)
        : m_Engine(engine)
        , m_Report(report)
    {}

    void Play(const SeasonMatch& match);
    void ShowHighlights();                  // of the latest match
    void Report(std::string_view problem);  // may be called from any thread

    std::function<void()> onFrame;

private:
    void RunFrame();
    bool RunUntil(const std::function<bool()>& isDone);
    void TapWhatLeadsOn();
    void OnBallScored(const BallScored& ball, const SeasonMatch& match);

    Engine&       m_Engine;
    SeasonReport& m_Report;
    std::mutex    m_Mutex;
    std::string   m_Name;
    int           m_IdleFrames = 0;  // since the last ball
    int           m_Row        = 0;
    bool          m_IsSkipDue  = false;
    bool          m_IsReplay   = false;
};

// Opens the game without a scene. False, with errors in the log, if its tables are missing.
[[nodiscard]] bool OpenSeason(Engine& engine);
void               FillPurse();  // gives the player enough money for everything

// Plays all matches of SeasonMatches.h in one run of the game, and then the highlights of the latest; or only matches whose
// names begin with `only`.
SeasonReport PlaySeason(std::uint64_t season, const std::filesystem::path& resources, std::string_view only = {});
