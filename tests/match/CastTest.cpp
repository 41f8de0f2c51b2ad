#include "core/defines/Constants.h"
#include "data/tables/GameDataReader.h"
#include "data/tables/PlayerDetails.h"
#include "engine/Log.h"
#include "engine/app/Engine.h"
#include "engine/drawing/Material.h"
#include "engine/drawing/Mesh.h"
#include "engine/drawing/SkinnedMeshRenderer.h"
#include "engine/drawing/Texture.h"
#include "engine/files/TemporaryFolder.h"
#include "engine/resources/Resources.h"
#include "engine/scenes/GameObject.h"
#include "engine/scenes/Scenes.h"
#include "engine/scenes/Template.h"
#include "match/batting/BatsmanController.h"
#include "match/bowling/BowlerController.h"
#include "match/cast/CostumeLoader.h"
#include "match/cast/PlayerLook.h"
#include "match/cast/ResourcesUtil.h"
#include "match/fielding/FielderController.h"
#include "match/fielding/FieldingManager.h"
#include "match/fielding/PresetFieldingArrangement.h"
#include "match/gameplay/GamePlayController.h"
#include "match/gameplay/MatchInfo.h"
#include "match/gameplay/MatchVisibility.h"
#include "tests/BakedResources.h"
#include "user/manager/GameManager.h"

#include <gtest/gtest.h>

namespace
{
using Names = std::vector<std::string>;

Names operator+(Names first, const Names& second)
{
    first.insert(first.end(), second.begin(), second.end());
    return first;
}

// Whatever is missing of a look is reported as an error when it is loaded.
class Cast : public testing::Test
{
protected:
    Cast()
    {
        GameManager::_IsInitialized = false;
        Log::SetListener([](Log::Level level, std::string_view message) {
            if (level == Log::Level::Error)
                ADD_FAILURE() << message;
        });
    }
    ~Cast() override { Log::SetListener({}); }

    static GameObject& Make(std::string_view path) { return Resources::Get().Load<Template>(path)->Instantiate(); }
    GameManager&       MakeGame()
    {
        GameManager& game = GameObject::Create("GameManager").Add<GameManager>();
        m_Engine.RunFrame(0.02);
        return game;
    }
    GamePlayController& StartMatch()
    {
        Scenes::Get().Load("ComputerMatch");
        while (!GamePlayController::Instance() || !GamePlayController::Instance()->GetMatchInfo() ||
               !GamePlayController::Instance()->GetMatchInfo()->isBowlerSelected)
            m_Engine.RunFrame(0.02);
        return *GamePlayController::Instance();
    }

    static SkinnedMeshRenderer& GetPiece(const GameObject& model, std::string_view name)
    {
        return *model.FindBelow(name)->Get<SkinnedMeshRenderer>();
    }
    static std::string GetPicture(const GameObject& model, std::string_view name)
    {
        return GetPiece(model, name).GetSharedMaterial()->GetTexture("_BaseMap")->GetName();
    }

    TemporaryFolder m_Folder;
    Engine          m_Engine{ { .resourceFolders = { GetBakedResources() }, .dataFolder = m_Folder.GetPath() } };
};
}

// The match searches these parts by name; without one, a fielder may have no ball. A path can begin anywhere below the model.
TEST_F(Cast, EverybodyHasThePartsThatTheMatchLooksFor)
{
    const Names person{ "MainRoot/Root_J/Spine_J/Chest_J/Neck_J/Head_J", "Night_Shadow" };
    const Names player  = person + Names{ "Model/Stickers/JerseyText/TwoDigits",
                                         "Model/Stickers/JerseyText/OneDigit",
                                         "Model/Country_Namecard",
                                         "Model/Sponsor_Namecard",
                                         "HairsAndBeardsRoot/Hair",
                                         "HairsAndBeardsRoot/HalfHair",
                                         "HairsAndBeardsRoot/Beard" };
    const Names batsman = player + Names{ "Model/Batsman_Body",
                                          "Model/kv_batsman_head",
                                          "Model/Batsman_Helmet",
                                          "Model/Bat_L",
                                          "Model/Bat_R",
                                          "Model/Accessories/Helmet",
                                          "Model/Accessories/Elbow_Pad_L",
                                          "Model/Accessories/Elbow_Pad_R",
                                          "Player_Cap",
                                          "Bat_L_J/bat_colliders_left",
                                          "Bat_R_J/bat_colliders_right",
                                          "bat_colliders_left_replay/InsideEdgeDecal",
                                          "bat_colliders_left_replay/OutsideEdgeDecal",
                                          "bat_colliders_right_replay/InsideEdgeDecal",
                                          "bat_colliders_right_replay/OutsideEdgeDecal",
                                          "Bat_L_J/bat_tip_left",
                                          "Bat_R_J/bat_tip_right",
                                          "Bat_L_J/InsideEdgePoints",
                                          "Bat_L_J/OutsideEdgePoints",
                                          "Bat_R_J/InsideEdgePoints",
                                          "Bat_R_J/OutsideEdgePoints",
                                          "bn_L_shin/L_Pad_Collider",
                                          "bn_R_shin/R_Pad_Collider",
                                          "bn_L_shin/LPad_Mesh_Collider/PadDecal",
                                          "bn_R_shin/RPad_Mesh_Collider/PadDecal",
                                          "footTipLeft",
                                          "footTipLeft_back",
                                          "footTipRight",
                                          "footTipRight_back" };
    const Names keeper  = player + Names{ "Model/kv_fielder_Cloth",
                                         "Model/kv_fielder_head",
                                         "Model/Keeper_Accessrioes",
                                         "Model/Keeper_accessories/Pads",
                                         "Model/Keeper_accessories/Gloves",
                                         "Model/Keeper_accessories/Keeper_Helmet",
                                         "Ball",
                                         "BallObjectLeftHand",
                                         "BallObjectRightHand",
                                         "LeftTargetForBallCollect",
                                         "RightTargetForBallCollect",
                                         "CamRig",
                                         "CollectCamPos",
                                         "GoPRo_rig",
                                         "ballCamTransform" };
    const Names fielder = keeper + Names{ "Model/Keeper_Helmet", "Cap 1", "CatchGrid" };
    const Names umpire  = person + Names{ "mesh/kv_umpire_body",        "mesh/kv_umpire_head", "CamRig",
                                         "Colliders/UmpireCollider_3", "UmpireCollider_1",    "UmpireCollider_2" };

    Scenes::Get().Load("ComputerMatch");
    while (!GameObject::Find("Match"))
        m_Engine.RunFrame(0.02);
    const GameObject&                         match   = *GameObject::Find("Match");
    const auto                                find    = [&](const char* name) { return match.FindBelow(name); };
    const std::pair<const GameObject*, Names> cases[] = {
        { &match,
          { "FielderRoot/fielder_T1", "FielderRoot/fielder_Elvane", "Keeper/Keeper_T_Variant", "Keeper/SpawnPoints/Stumping",
            "Keeper/GridOverlay", "Stumps_Batsman/Cube", "Stumps_Bowler/Cube", "Umpires/UmpireCamera", "Umpires/UmpireCamera2",
            "Umpires/UmpireCameraSquareleg" } },
        { find("kv_Batsman_T0"), batsman },
        { find("kv_Batsman_T1"), batsman },
        { find("Bowler"), fielder },
        { find("fielder_T9"), fielder },
        { find("Keeper_T_Variant"), keeper },
        { find("Umpire_BowlerEnd"), umpire },
        { find("Umpire_SquareLeg"), umpire },
        { find("kv_Batsman_T2"), batsman },
        { &Make("Prefabs/New Folder/kv_Batsman_508"), batsman },
        { &Make("Prefabs/kv_Batsman_508_Offline"), batsman },
        { &Make("Prefabs/kv_WKepper_508"), keeper },
        { &Make("Prefabs/kv_Bowler_508"), fielder },
    };
    find("kv_Batsman_T2")->SetActive(true);
    for (const auto& [model, paths] : cases)
    {
        ASSERT_TRUE(model) << paths.back();
        for (const std::string& path : paths)
        {
            const std::size_t slash = path.find('/');
            const GameObject* first = model->FindBelow(path.substr(0, slash));
            EXPECT_TRUE(first && (slash == std::string::npos || first->FindPath(path.substr(slash + 1))))
                << model->GetName() << " has no " << path;
        }
    }
    EXPECT_EQ(find("Keeper")->FindPath("SpawnPoints")->GetChildCount(), 12u);
}

TEST_F(Cast, HelmetsAreWornAgainstPaceAndCloseToTheBat)
{
    GamePlayController& play  = StartMatch();
    MatchInfo&          match = *play.GetMatchInfo();

    const auto getWorn = [](const GameObject& model) {
        std::string worn;
        for (const SkinnedMeshRenderer* piece : model.GetAllBelow<SkinnedMeshRenderer>())
            if (const std::string& name = piece->GetGameObject().GetName();
                name == "Hair" || name.ends_with("_Helmet") || name.find("Cap") != std::string::npos)
                worn += name;
        return worn;
    };

    using enum Defines::BowlerType;
    struct Case
    {
        Defines::BowlerType bowler;
        int                 batsman;
        int                 field;  // an attacking one, with or without a short leg, who is the last of the nine
        const char *        onBatsman, *onFielder;
    };
    const int  opener  = match.GetCurrentBatsman(0)->ID;
    const Case cases[] = {
        { kFast, opener, 0, "Batsman_Helmet", "Hair" },
        { kOffSpin, opener, 5, "Player_Cap", "Keeper_Helmet" },
        { kLegSpin, opener, 0, "Player_Cap", "Hair" },
        { kLegSpin, Defines::elvaneeID, 5, "Batsman_Helmet", "Keeper_Helmet" },
    };
    for (const Case& c : cases)
    {
        SCOPED_TRACE(&c - cases);
        match.GetCurrentBowler()->type = c.bowler;
        match.GetCurrentBatsman(0)->ID = c.batsman;
        play.ResetGamePlayCycle(false, true, false);
        // As the player sets it: when everybody stands ready for the ball.
        play.GetPresetFieldingArrangement()->SetFieldingArrangementOnGroundAndUi(c.field,
                                                                                 PresetFieldingMode::kFieldingAttacking);

        EXPECT_EQ(getWorn(*play.GetBatsmanController()->GetBatsmanObjectForID(c.batsman)), c.onBatsman);
        const std::vector<FielderController*> fielders = play.GetFieldingManager()->GetFielders();
        EXPECT_EQ(getWorn(fielders.back()->GetGameObject()), c.onFielder);
        EXPECT_EQ(getWorn(fielders[1]->GetGameObject()), "Cap 1");
        EXPECT_EQ(getWorn(play.GetBowlerController()->GetGameObject()), "Hair");
    }

    // The legend wears no cap, so that his face is visible.
    FielderController& capped = *play.GetFieldingManager()->GetFielders()[1];
    capped.SetFielderAttributes({ .ID = Defines::elvaneeID });
    play.GetPresetFieldingArrangement()->SetFieldingArrangementOnGroundAndUi(0, PresetFieldingMode::kFieldingAttacking);
    EXPECT_EQ(getWorn(capped.GetGameObject()), "Hair");
}

// After a restart or a follow-on, the same side bats again, and the legend may come in at the other end.
TEST_F(Cast, TheLegendsModelFollowsHim)
{
    GamePlayController& play = StartMatch();
    for (const int slot : { 1, 0, 1 })
    {
        BatsmanStats& batsman = *play.GetMatchInfo()->GetCurrentBatsman(slot);
        const int     usual   = std::exchange(batsman.ID, Defines::elvaneeID);
        play.ResetGamePlayCycle(false, true, false);
        EXPECT_EQ(play.GetBatsmanController()->GetBatsmanObjectForID(Defines::elvaneeID)->GetName(), "kv_Batsman_T2");
        batsman.ID = usual;
    }
}

// Otherwise two devices that have seen different bowlers would show different men in an online match.
TEST_F(Cast, TheBowlerDecidesWhoStandsWhere)
{
    GamePlayController& play   = StartMatch();
    MatchInfo&          match  = *play.GetMatchInfo();
    const auto          getMen = [&] {
        play.PlaceActors();
        std::vector<int> men;
        for (const FielderController* fielder : play.GetFieldingManager()->GetFielders())
            men.push_back(fielder->GetFielderStats().ID);
        return men;
    };
    const int              first = match.bowlerInTheMiddle;
    const std::vector<int> men   = getMen();
    for (match.bowlerInTheMiddle = 0; match.GetCurrentBowler(); ++match.bowlerInTheMiddle)
        EXPECT_EQ(std::ranges::count(getMen(), match.GetCurrentBowler()->ID), 0);
    match.bowlerInTheMiddle = first;
    EXPECT_EQ(getMen(), men);
}

TEST_F(Cast, AHiddenBatsmanDoesNotLeaveHisBeardToTheNext)
{
    GamePlayController& play  = StartMatch();
    GameObject&         model = *play.GetBatsmanController()->GetOnNonStrikeBatsmanGameobject();
    const TeamLook      team  = TeamLook::Make(GameManager::Instance()->GetTeams().front(), TeamLook::Role::Batting, false);
    Dress(model, { .BeardType = 1 }, team);
    play.GetVisibility().Hide(play, Sight::NonStriker);
    Dress(model, { .BeardType = 0 }, team);
    play.GetVisibility().Restore(play);
    EXPECT_FALSE(GetPiece(model, "Beard").GetMesh());
}

TEST_F(Cast, EveryNumberOfALookAndEveryTeamHasItsContent)
{
    const GameManager& game = MakeGame();
    ASSERT_FALSE(game.GetTeams().empty());
    for (const TeamInfo& team : game.GetTeams())
    {
        for (const bool isTest : { false, true })
            EXPECT_EQ(TeamLook::Make(team, TeamLook::Role::Batting, isTest).jersey->GetTexture("_BaseMap")->GetName(),
                      team.m_JerseyFileName + (isTest ? "_T" : ""));
        EXPECT_TRUE(Resources::Get().Load<Texture>(ResourcesUtil::GetTeamLogo(team.m_LogoFileName)));
    }

    for (const char* material :
         { "Player_New/BatA", "Player_New/Facemaps_Standard/FacemapBatsman2", "Player_New/Facemaps_Standard/FacemapBowler",
           "Player_New/Facemaps_Standard/FacemapKeeper", "Player_New/Jersey_Batting_Transparent_F", "Umpire/BodyTransparent",
           "Umpire/Umpire1Transparent", "PlanarShadowUniDirectionalMat" })
        EXPECT_TRUE(Resources::Get().Load<Material>(std::string("Materials/") + material));
    EXPECT_TRUE(Make("Prefabs/place holder").Get<Drawable>());
    for (const char* light : { "stumps1", "stumps2" })
        EXPECT_EQ(GameDataReader::Instance().GetStumpsUVMapping(light).size(),
                  Resources::Get().Load<Mesh>("Models/Cast/Stump")->GetData().vertices.size());
    for (const char* picture : { "Umpire/T1/Umpire_Normal", "Umpire/T2/Umpire_White", "Umpire/T3/Umpire_Black",
                                 "Player/FaceMaps/512_N/Face23", "FaceMaps/Elvane" })
        EXPECT_TRUE(Resources::Get().Load<Texture>(std::string("Textures/") + picture));

    // Values beyond those that the squads' checks allow, because saves and opponents may contain anything.
    const TeamLook team    = TeamLook::Make(game.GetTeams().front(), TeamLook::Role::Bowling, false);
    const Color    sleeves = GameDataReader::GetColorFromHex(game.GetTeams().front().m_ArmHex);
    for (const char* path : { "Prefabs/kv_Bowler_508", "Prefabs/kv_WKepper_508", "Prefabs/New Folder/kv_Batsman_508" })
    {
        GameObject& model = Make(path);
        for (int number = -1; number <= 24; ++number)
        {
            SCOPED_TRACE(testing::Message() << path << ", number " << number);
            Dress(model,
                  { .Name           = "Ian O'Neil",
                    .JerseyNo       = number,
                    .FaceMap        = number,
                    .FaceBlendIndex = number / 2,
                    .HairType       = number,
                    .BeardType      = number,
                    .ArmSleeveID    = number % 3 },
                  team);
            for (const SkinnedMeshRenderer* piece : model.GetAllBelow<SkinnedMeshRenderer>(true))
            {
                const std::string& name    = piece->GetGameObject().GetName();
                const bool         isGrown = name == "Beard" || name.ends_with("Hair");
                ASSERT_EQ(piece->GetMesh() != nullptr, !isGrown || number > 0) << name;
                ASSERT_TRUE(piece->GetSharedMaterial() || piece->GetSharedMaterial(1)) << name;
            }
            EXPECT_EQ(GetPiece(model, "Beard").GetIsEnabled(), number > 0);
            EXPECT_EQ(model.FindBelow("ArmSleeves")->GetIsActive(), number % 3 == 1);
            EXPECT_EQ(GetPiece(model, "ArmSleeves").GetSharedMaterial()->GetColor("_BaseColor"), sleeves);
            EXPECT_EQ(GetPicture(model, "kv_fielder_hand").starts_with("Tattoo"), number % 3 == 2);
        }
    }
}

TEST_F(Cast, ATeamWearsTheJerseyOfTheModeOrItsUsualOne)
{
    using Defines::GameMode, Defines::MatchType;
    struct Case
    {
        GameMode    mode;
        MatchType   type;
        const char* jersey;
        const char* path;
        const char* worn;
    };
    const Case cases[] = {
        { GameMode::QUICK_MATCH, MatchType::NORMAL, "India", "Textures/Jerseys/QuickMatch/India", "India" },
        { GameMode::QUICK_MATCH, MatchType::TEST_MATCH, "India", "Textures/Jerseys/Test/India_T", "India_T" },
        { GameMode::TOURNAMENT, MatchType::NORMAL, "India", "Textures/Jerseys/WC/2019/India", "India" },
        { GameMode::LEGEND_MODE, MatchType::TEST_MATCH, "Old/Boys", "Textures/Jerseys/ElvaneLegendJersey/Old_Boys",
          "Uniform_MP_3" },
        { GameMode::QUICK_MATCH, MatchType::MULTIPLAYER, "Nobody", "Textures/Player/Jersey/1024_N/Nobody", "Uniform_MP_3" },
    };
    GameManager& game = MakeGame();
    for (const Case& c : cases)
    {
        game.SetMatchKind({ .gameMode = c.mode, .matchType = c.type, .tournamentType = TournamentType::WORLD_CUP_2019 });
        EXPECT_EQ(ResourcesUtil::GetPlayerJerSey(c.jersey, Defines::TeamType::International), c.path);
        EXPECT_EQ(ResourcesUtil::GetPlayerJerseyTexture(c.jersey, Defines::TeamType::International)->GetName(), c.worn);
    }
}

TEST_F(Cast, AJerseyIsMixedFromColorsAndKept)
{
    const auto find = [](const Texture& jersey, auto isWanted) {
        const ImageData picture = jersey.Read();
        int             count   = 0;
        for (std::size_t i = 0; i + 3 < picture.pixels.size(); i += 4)
            count += isWanted(picture.pixels[i], picture.pixels[i + 1], picture.pixels[i + 2]) ? 1 : 0;
        return count;
    };
    const auto isRed  = [](int red, int green, int blue) { return red > 100 && green < 60 && blue < 60; };
    const auto isBlue = [](int red, int green, int blue) { return blue > 100 && red < 60 && green < 60; };

    constexpr Color     Red{ 0.8f, 0, 0, 1 }, Blue{ 0, 0, 0.8f, 1 }, Black{ 0, 0, 0, 1 };
    const CostumeColors red{ Red, Black, Black, Black }, blue{ Blue, Black, Black, Black };
    for (const bool isAgain : { false, true })  // the second time it comes from its file
    {
        const auto jersey = CostumeLoader::LoadTexture("7", isAgain ? blue : red);
        ASSERT_TRUE(jersey);
        EXPECT_GT(find(*jersey, isRed), 10000);
        EXPECT_LT(find(*jersey, isBlue), 100);
    }
    // While a player tries out colours, each of them must be visible.
    EXPECT_GT(find(*CostumeLoader::LoadTexture("custom_1", red), isRed), 10000);
    EXPECT_GT(find(*CostumeLoader::LoadTexture("custom_1", blue), isBlue), 10000);
}
