#include "presentation/stadium/Stadium.h"

#include "core/defines/GameEntryPrefs.h"
#include "engine/Log.h"
#include "engine/Random.h"
#include "engine/animation/Animator.h"
#include "engine/app/Engine.h"
#include "engine/drawing/Light.h"
#include "engine/drawing/Material.h"
#include "engine/drawing/Particles.h"
#include "engine/drawing/Surroundings.h"
#include "engine/drawing/Texture.h"
#include "engine/files/TemporaryFolder.h"
#include "engine/scenes/GameObject.h"
#include "engine/scenes/Scenes.h"
#include "engine/ui/Text.h"
#include "engine/ui/text/Utf8.h"
#include "match/gameplay/FinalResult.h"
#include "match/gameplay/GamePlayController.h"
#include "match/gameplay/MatchFlow.h"
#include "match/gameplay/MatchInfo.h"
#include "match/gameplay/MatchProgress.h"
#include "match/gameplay/Presenters.h"
#include "match/gameplay/RainRules.h"
#include "presentation/scoreboard/TeamSign.h"
#include "tests/BakedResources.h"
#include "tools/match/MatchScreensPage.h"
#include "user/manager/GameManager.h"
#include "user/manager/StadiumScenes.h"

#include <fmt/format.h>
#include <gtest/gtest.h>
#include <numeric>

namespace
{
// A match without players, that no screen stops, on the ground that its settings choose.
class Stadiums : public testing::Test
{
protected:
    Stadiums()
    {
        Scenes::Get().Load("MatchScreensPage");
        Run(3);
        GetPlay().GetPresenters().screens = nullptr;
        GetPlay().GetStages()             = {};
        GetPlay().SetGamePaused(false, true);
        GetGame().ActiveMemoryTier = MemoryTier::MemoryTier2;  // loads faster
        Log::SetListener([](Log::Level level, std::string_view message) { EXPECT_NE(level, Log::Level::Error) << message; });
    }
    ~Stadiums() override { Log::SetListener({}); }

    static GameManager&        GetGame() { return *GameManager::Instance(); }
    static GamePlayController& GetPlay() { return *GamePlayController::Instance(); }
    static MatchScreensPage&   GetPage() { return *GameObject::FindFirst<MatchScreensPage>(); }
    static GameObject&         GetGround() { return GameObject::FindFirst<Stadium>()->GetGameObject(); }

    void Run(int frames)
    {
        for (int frame = 0; frame < frames; ++frame)
            m_Engine.RunFrame(0.05);
    }

    void LoadGround(StadiumTags stadium, StadiumMode mode)
    {
        if (const Stadium* last = GameObject::FindFirst<Stadium>())
            Scenes::Get().Unload(last->GetGameObject().GetScene()->GetName());
        MatchSettings match = GetGame().GetMatchEntry().matchSettings.value();
        match.stadium       = static_cast<int>(stadium);
        match.stadiumMode   = static_cast<int>(mode);
        GetGame().SetMatchSettings(match);
        Scenes::Get().LoadOnTop(GetGame().GetStadiumSceneName());
        Run(2);
    }

    MatchInfo& Begin(int overs, bool isTest = false, StadiumMode mode = StadiumMode::Morning)
    {
        Random::Play().SetSeed(static_cast<std::uint64_t>(overs));
        GetPage().Begin(overs, isTest, true);
        LoadGround(StadiumTags::KV_Stadium_Lords, mode);
        GetPlay().OnStadiumLoaded();
        Run(2);
        return *GetPlay().GetMatchInfo();
    }

    // What the crowd reads there; "-" if it is hidden.
    static std::string Read(std::string_view name)
    {
        for (const Text* text : GetGround().GetAllBelow<Text>())
            if (text->GetGameObject().GetName() == name)
                return text->GetWords();
        return "-";
    }

    static std::string GetSky() { return GetGround().GetAllBelow<Surroundings>().back()->GetSky()->GetName(); }

private:
    TemporaryFolder m_Folder;
    Engine          m_Engine{ EngineOptions{ .resourceFolders = { GetBakedResources() }, .dataFolder = m_Folder.GetPath() } };
};

std::string ToScreenScore(const InningsData& innings)
{
    return fmt::format("{}/{}", innings.TotalRuns, innings.TeamWickets);
}

std::string ToScreenFigures(const BowlerStats& bowler)
{
    return fmt::format("{}-{}  ( {}.{} )", bowler.wicketTaken, bowler.runsGiven, bowler.ballsBowled / 6,
                       bowler.ballsBowled % 6);
}
}

TEST_F(Stadiums, EveryOneLoadsByDayAndNightInBothSizesWithItsNamedParts)
{
    constexpr std::array Names{ "Merrowind_Stadium", "SouthAfrica_Stadium", "Sharjah_Stadium", "Newzealand_Stadium",
                                "EdenGardens",       "Barbados_Stadium",    "Lords_Stadium" };
    const std::string    panel = "StadiumSideScreen/Canvas/ScorePanel/";
    const std::array<std::string, 10> parts{ "Ground",
                                             "StadiumSideScreen/SideScreenCamera",
                                             panel + "Toss/Team_2_Logo",
                                             panel + "TestMatch/Bg/TopPanel/Team1_SecondInningScore",
                                             panel + "ODIMatch/Bg/TopPanel/BlackBg2",
                                             panel + "ODIMatch/Bg/BottomPanel/BlueLine",
                                             "Modes/Morning/Lights",
                                             "Modes/Night/Lights",
                                             "Modes/Rain",
                                             "Rocket" };
    for (std::size_t i = 0; i < Names.size() * 2; ++i)
    {
        const bool       isNight = i % 2 == 1;
        std::vector<int> widths;
        for (const auto& [megabytes, size] : { std::pair(4097, ""), std::pair(4096, "Low") })
        {
            const std::string name = std::string(Names[i / 2]) + size + (isNight ? "_Night" : "_Day");
            SCOPED_TRACE(name);
            GetGame().ActiveMemoryTier = GetMemoryTier(megabytes);
            LoadGround(static_cast<StadiumTags>(i / 2), isNight ? StadiumMode::Night : StadiumMode::Morning);
            ASSERT_TRUE(Scenes::Get().Find(name));
            for (const std::string& part : parts)
                ASSERT_TRUE(GetGround().FindPath(part)) << part;
            EXPECT_TRUE(GetGround().FindPath(panel + "Toss")->GetIsActiveInScene());
            EXPECT_EQ(GetGround().FindPath("Modes/Night/toDestroy") != nullptr, isNight);
            EXPECT_EQ(GetGround().GetAllBelow<Light>().size(), isNight ? 5u : 1u) << "one set shines";

            const std::string sky = GetSky();
            EXPECT_TRUE(name.starts_with(sky.substr(0, sky.find('_'))) && name.ends_with(sky.substr(sky.find('_')))) << sky;
            GetGround().Get<Stadium>()->ShowWeather(Weather::DarkSky);
            EXPECT_EQ(GetSky(), sky + "Rain");
            widths.push_back(
                GetGround().FindPath("Pitch")->Get<Drawable>()->GetSharedMaterial()->GetTexture("_BaseMap")->GetWidth());
        }
        EXPECT_EQ(widths[0], 2 * widths[1]);
    }
}

TEST_F(Stadiums, ThePitchLooksAsTheMatchWasSetUp)
{
    using enum StadiumTags;
    struct Case
    {
        StadiumTags stadium;
        StadiumMode mode;
        PitchType   pitch;
        const char* material;
    };
    for (const Case& c : { Case{ KV_Stadium_Lords, StadiumMode::Morning, PitchType::Hard, "Mat_Pitch_Hard" },
                           Case{ KV_Stadium_NewZealand, StadiumMode::Night, PitchType::Hard, "Mat_Pitch_Hard_Merrowind_Night" },
                           Case{ KV_Stadium_Sharjah, StadiumMode::Morning, PitchType::Green_Hard, "Mat_Pitch_Dry" },
                           Case{ Stadium_ComingSoon, StadiumMode::Morning, PitchType::Hard, "Mat_Pitch_Hard_Merrowind" } })
    {
        MatchSettings match = GetGame().GetMatchEntry().matchSettings.value();
        match.pitchType     = c.pitch;
        GetGame().SetMatchSettings(match);
        LoadGround(c.stadium, c.mode);
        EXPECT_EQ(GetGround().FindPath("Pitch")->Get<Drawable>()->GetSharedMaterial()->GetName(), c.material);
    }
}

TEST_F(Stadiums, SightScreensAreWhiteOnlyForTheRedBall)
{
    using enum StadiumMode;
    struct Case
    {
        const char* ball;
        bool        isTest;
        StadiumMode mode;
        bool        isWhite;
    };
    for (const Case& c :
         { Case{ "red", true, Morning, true }, Case{ "pink", true, Night, false }, Case{ "white", false, Morning, false } })
    {
        Begin(20, c.isTest, c.mode);
        EXPECT_EQ(GetGround().FindBelow("WhiteSightScreens")->GetIsActiveInScene(), c.isWhite) << c.ball;
    }

    Begin(5).laws.isFromTest = true;  // as in the legend's campaign
    LoadGround(StadiumTags::KV_Stadium_Lords, Morning);
    EXPECT_TRUE(GetGround().FindBelow("WhiteSightScreens")->GetIsActiveInScene());
}

TEST_F(Stadiums, TheCrowdWearsTheColoursOfTheSidesOnAnyGround)
{
    const auto dress = [this](StadiumTags stadium, int userTeam) {
        GameEntryPrefs entry = GetGame().GetMatchEntry();
        entry.userTeam       = userTeam;
        GetGame().SetMatchEntry(entry);
        LoadGround(stadium, StadiumMode::Morning);
        return GetGround().FindPath("Crowd")->Get<Drawable>()->GetSharedMaterial()->GetTexture("_BaseMap")->Read().pixels;
    };
    const auto countOthers = [](const std::vector<std::uint8_t>& a, const std::vector<std::uint8_t>& b) {
        return std::inner_product(a.begin(), a.end(), b.begin(), 0, std::plus(),
                                  [](int x, int y) { return std::abs(x - y) > 40; });
    };
    const std::vector<std::uint8_t> crowd = dress(StadiumTags::KV_Stadium_Lords, 2);
    EXPECT_LT(countOthers(crowd, dress(StadiumTags::KV_Stadium_Sharjah, 2)), 100);
    EXPECT_GT(countOthers(crowd, dress(StadiumTags::KV_Stadium_Lords, 0)), 10000);
}

TEST_F(Stadiums, TheBigScreenFollowsAMatchBallByBall)
{
    const MatchInfo& match = Begin(5);
    EXPECT_FALSE(GetGround().FindBelow("Toss")->GetIsActive());
    while (GetStoppage(match) != Stoppage::Match)
    {
        const bool isChase = match.currentInningsIndex == 1;
        ASSERT_EQ(Read("UserTeamName"), GetTeamAbbreviation(isChase ? match.opponentTeam : match.userTeam));
        ASSERT_EQ(Read("Team1_Score"), ToScreenScore(match.GetInnings()));
        ASSERT_EQ(Read("Team2_Score"), isChase ? ToScreenScore(match.inningsData[0]) : "-");
        ASSERT_EQ(Read("Batsman1_Name"), Utf8::ToUpper(match.GetStriker()->name) + '*');
        ASSERT_EQ(Read("Batsman2_Score"),
                  fmt::format("{}      ( {} )", match.GetNonStriker()->runScored, match.GetNonStriker()->ballFaced));
        ASSERT_EQ(Read("Bowler1_Score"), ToScreenFigures(*match.GetCurrentBowler()));
        ASSERT_EQ(Read("Bowler2_Name") == "-", match.GetInnings().TeamBallsFaced < 6);
        ASSERT_FALSE(GetGround().FindPath("Rocket")->GetIsActive());
        GetPage().PlayBall();
    }
    EXPECT_NE(Read("Standing").find(" WON BY "), std::string::npos);
    EXPECT_FALSE(GetGround().FindPath("Rocket")->GetIsActive()) << "they are for tournament wins";

    GameObject::FindFirst<Stadium>()->ShowSideScreenCam();
    Run(3);
    EXPECT_TRUE(GetGround().GetBelow<Animator>()->GetIsIn("Default"));
    GameObject::FindFirst<Stadium>()->HideSideScreenCam();
    EXPECT_FALSE(GetGround().GetBelow<Animator>());
}

TEST_F(Stadiums, InASuperOverTheBatsmenStandBesideTheirOwnSide)
{
    MatchInfo& match            = Begin(5);
    match.isSuperOverInProgress = true;
    match.currentInningsIndex   = 3;
    for (const int side : { match.userTeam, match.opponentTeam })
    {
        match.inningsData[3].teamId_Batting = side;
        GameObject::FindFirst<Stadium>()->UpdateStadiumScorePanel(match);
        EXPECT_EQ(Read("UserTeamName"), GetTeamAbbreviation(side)) << "above";
    }
}

TEST_F(Stadiums, InATestEachRowKeepsItsSidesInnings)
{
    struct Case
    {
        std::string_view batting;  // the user's side or the opponent's, innings by innings
        std::string_view rows;
    };
    MatchInfo& match = Begin(30, true);
    for (const Case& c : { Case{ "u", "100/0 - | 0/0 -" }, Case{ "uo", "200/0 - | 100/0 -" },
                           Case{ "uou", "100/0 300/0 | 200/0 -" }, Case{ "uoo", "200/0 300/0 | 100/0 -" },
                           Case{ "uouo", "200/0 400/0 | 100/0 300/0" }, Case{ "uoou", "100/0 400/0 | 200/0 300/0" } })
    {
        match.inningsData         = {};
        match.currentInningsIndex = static_cast<int>(c.batting.size()) - 1;
        for (std::size_t i = 0; i < c.batting.size(); ++i)
        {
            match.inningsData[i].teamId_Batting = c.batting[i] == 'u' ? match.userTeam : match.opponentTeam;
            match.inningsData[i].TotalRuns      = 100 * static_cast<int>(i + 1);
        }
        GameObject::FindFirst<Stadium>()->UpdateStadiumScorePanel(match);
        EXPECT_EQ(fmt::format("{} {} | {} {}", Read("Team1_FirstInningScore"), Read("Team1_SecondInningScore"),
                              Read("Team2_FirstInningScore"), Read("Team2_SecondInningScore")),
                  c.rows)
            << c.batting;
    }
}

TEST_F(Stadiums, ALegendHasTheBigScreenToHimself)
{
    MatchInfo& match = Begin(20);
    for (int ball = 0; ball < 10; ++ball)
        GetPage().PlayBall();
    GetGame().SetMatchKind({ .gameMode = Defines::GameMode::LEGEND_MODE });
    match.GetStriker()->name       = "Elvane Vorrel";
    match.GetCurrentBowler()->name = "Émile Featherstonehaugh-Smythe";
    GameObject::FindFirst<Stadium>()->UpdateStadiumScorePanel(match);

    EXPECT_EQ(Read("UserTeamName"), "ENG") << "of the legends' table";
    EXPECT_EQ(Read("Batsman1_Name"), "VORREL*");
    EXPECT_EQ(Read("Bowler1_Name"), "ÉMILE FEATHERSTONEHA*");
    EXPECT_EQ(Read("Batsman2_Name") + Read("Bowler2_Name") + Read("Team2_Score"), "---");
}

TEST_F(Stadiums, CloudsGatherThenItRainsAndAfterTheBreakTheSunIsBack)
{
    MatchInfo& match = Begin(20);
    SetRainSchedule(match, 100, Random::Play());

    std::vector<std::string> seen;
    while (match.currentInningsIndex == 0)
    {
        const std::string weather =
            fmt::format("{}{}{}", GetSky(), GetGround().GetBelow<Light>()->GetHasShadows() ? " sun" : "",
                        GetGround().GetBelow<Particles>() ? " drops" : "");
        if (seen.empty() || seen.back() != weather)
            seen.push_back(weather);
        GetPage().PlayBall();
    }
    EXPECT_EQ(seen, (std::vector<std::string>{ "Lords_Day sun", "Lords_DayRain", "Lords_DayRain drops", "Lords_Day sun" }));
}

TEST_F(Stadiums, AMatchThatGoesOnInTheRainOpensInIt)
{
    SetRainSchedule(Begin(20), 100, Random::Play());
    while (GetSky() != "Lords_DayRain")
        GetPage().PlayBall();
    GetPlay().GetFlow().Save();
    GetGame().SetIsMatchActive(true);

    GetPlay().InstantiateMatchInfo();
    ASSERT_TRUE(GetPlay().GetIsResumed());
    LoadGround(StadiumTags::KV_Stadium_Lords, StadiumMode::Morning);
    EXPECT_EQ(GetSky(), "Lords_Day");
    GetPlay().OnStadiumLoaded();
    EXPECT_EQ(GetSky(), "Lords_DayRain");
}

TEST_F(Stadiums, FireworksBurnForASixInAShortMatchAtNightUntilTheNextBall)
{
    using enum StadiumMode;
    struct Case
    {
        int         overs;
        bool        isTest;
        StadiumMode mode;
        int         runs;
        bool        burns;
    };
    const auto getBurns = [] { return std::ranges::any_of(GetGround().GetAllBelow<Particles>(), &Particles::GetIsPlaying); };
    for (const Case& c :
         { Case{ 20, false, Night, 6, true }, Case{ 20, false, Night, 4, false }, Case{ 50, false, Night, 6, false },
           Case{ 20, true, Night, 6, false }, Case{ 20, false, Morning, 6, false } })
    {
        SCOPED_TRACE(testing::Message() << c.overs << " overs, " << c.runs << " runs");
        Begin(c.overs, c.isTest, c.mode);
        GetPlay().GetBallOutcome() = { .runs = c.runs, .isBoundary = true };
        GetPlay().ShowUmpireSignalOnBallCollection(1, false);
        EXPECT_EQ(getBurns(), c.burns);
        Run(25);
        EXPECT_FALSE(getBurns());
    }
}
