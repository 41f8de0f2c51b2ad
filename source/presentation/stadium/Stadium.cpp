/*
 * Connects the stadium's scene with the match. Through MatchEvents, a changed book updates the big
 * screen and the weather, a dead ball may start fireworks, and the placing of the actors resets
 * both screen and fireworks. Sky and lights change together, and m_IsOvercast remembers the last
 * choice, so that a sky isn't loaded again with every change of the book.
 */
#include "presentation/stadium/Stadium.h"

#include "core/defines/GameEntryPrefs.h"
#include "core/sound/SoundManager.h"
#include "data/tables/GameDataReader.h"
#include "data/tables/PlaceTables.h"
#include "engine/animation/Animator.h"
#include "engine/drawing/Material.h"
#include "engine/drawing/Particles.h"
#include "engine/drawing/Surroundings.h"
#include "engine/reflection/Reflect.h"
#include "engine/resources/Resources.h"
#include "engine/scenes/GameObject.h"
#include "engine/scenes/Template.h"
#include "match/ball/Ball.h"
#include "match/gameplay/GamePlayController.h"
#include "match/gameplay/MatchEvents.h"
#include "match/gameplay/MatchInfo.h"
#include "match/gameplay/RainRules.h"
#include "presentation/replays/ReplayManager.h"
#include "presentation/stadium/BigScreen.h"
#include "presentation/stadium/StadiumModes.h"
#include "ui/SceneParts.h"
#include "user/manager/GameManager.h"

REFLECT(Stadium)
{
    FIELD(stadiumTag);
    FIELD(m_MaterialFolder);
    FIELD(m_Modes);
    FIELD(m_SideScreenCanvas);
    FIELD(m_SideScreenCamera);
    FIELD(m_RainParticles);
    FIELD(m_StadiumFireworksparticles);
    FIELD(m_FireworksAtBall);
}

namespace
{
constexpr int         MostOversForFireworks = 20;
constexpr const char* CameraTrigger         = "TriggerDefault";

// Null before the tables are loaded.
const MaterialData* FindSkies(StadiumTags stadium, StadiumMode mode)
{
    const auto& rows = GameDataReader::Instance().m_StadiumInfoDataDict;
    const auto  row  = rows.find(stadium);
    if (row == rows.end())
        return nullptr;
    const auto skies = std::ranges::find(row->second->skyBoxData, mode, &MaterialData::mode);
    return skies != row->second->skyBoxData.end() ? &*skies : nullptr;
}

bool GetIsShortMatch()
{
    const GameManager*   game     = GameManager::Instance();
    const MatchSettings* settings = game ? game->GetMatchSettings() : nullptr;
    // Without settings the match doesn't count as short, so there are no fireworks.
    return settings && game->GetMatchType() != Defines::MatchType::TEST_MATCH && settings->overs <= MostOversForFireworks;
}
}

void Stadium::OnCreate()
{
    s_Instance = this;
    if (const StadiumModes* modes = m_Modes.Get())
        SetSkyBoxTexture(modes->GetMode(), false);
    if (const std::shared_ptr<Template> rockets = Resources::Get().Load<Template>("Prefabs/Rocket"))
        m_StadiumMatchWinningFireWorks = &rockets->Instantiate(&GetGameObject());

    const GameManager* game = GameManager::Instance();
    if (BigScreen* screen = m_SideScreenCanvas.Get(); screen && game && game->GetMatchSettings())
        screen->ShowToss(game->GetMatchEntry().userTeam, game->GetMatchEntry().opponentTeam);

    MatchEvents& events = MatchEvents::Get();
    events.onActorsPlaced.Add(this, &Stadium::Reset);
    events.onBookChanged.Add(this, &Stadium::OnBookChanged);
    events.onBallDead.Add(this, &Stadium::OnBallDead);
}

void Stadium::OnBookChanged(const MatchInfo& match)
{
    UpdateStadiumScorePanel(match);
    ShowWeather(GetWeather(match));
}

void Stadium::OnBallDead(const BallOutcome& ball)
{
    if (ball.GetIsSix())
        ShowFireworksParticle();
}

std::shared_ptr<Material> Stadium::LoadMaterial(std::string_view name) const
{
    // With the default folder, "Pitch/Mat_Pitch_Dry" becomes "Materials/Pitch/Mat_Pitch_Dry".
    return Resources::Get().Load<Material>(m_MaterialFolder + '/' + std::string(name));
}

void Stadium::UpdateStadiumScorePanel(const MatchInfo& match)
{
    if (BigScreen* screen = m_SideScreenCanvas.Get())
        screen->ShowScore(match);
}

void Stadium::ShowSideScreenCam()
{
    HideSideScreenCam();  // switched on again below, because the last one films
    SetShown(m_SideScreenCamera, true);
    if (Animator* moves = m_SideScreenCamera ? m_SideScreenCamera.Get()->Get<Animator>() : nullptr)
        moves->SetTrigger(CameraTrigger);
}

void Stadium::HideSideScreenCam()
{
    SetShown(m_SideScreenCamera, false);
}

// The thermal view shows the heat on ball and bat, so the ground must be dark.
void Stadium::SetTextureColorForHotspot(bool isOn)
{
    constexpr float DarkGround = 0.067f;  // #494949 in linear light
    // The old brightness isn't saved: switching off sets 1, whatever the value was before.
    for (Surroundings* air : GetGameObject().GetAllBelow<Surroundings>(true))
        air->m_GroundBrightness = isOn ? DarkGround : 1;
}

void Stadium::ShowWeather(Weather weather)
{
    // Relies on the order of the enum: Rain and all values after it show drops. This comes before
    // the early return, because rain can start or stop while the sky stays overcast.
    SetShown(m_RainParticles, weather >= Weather::Rain);

    StadiumModes* modes      = m_Modes.Get();
    const bool    isOvercast = weather != Weather::Clear;
    // The exchange stores the new state and returns the old one. It is skipped without modes, so
    // the flag changes only when the lights can follow.
    if (!modes || isOvercast == std::exchange(m_IsOvercast, isOvercast))
        return;
    modes->SetCurrentModeLightsForRain(isOvercast);
    SetSkyBoxTexture(modes->GetMode(), isOvercast);
}

// All weathers get the same sky, so that the old one can leave the memory.
void Stadium::SetSkyBoxTexture(StadiumMode mode, bool isRaining)
{
    const MaterialData*       skies = FindSkies(stadiumTag, mode);
    std::shared_ptr<Material> sky;
    if (skies)
        sky = LoadMaterial("Skybox/" + (isRaining ? skies->rainSkyBoxMaterialName : skies->skyBoxMaterialName));

    // If the wanted sky can't be loaded, the present one stays.
    const std::vector<Surroundings*> airs = GetGameObject().GetAllBelow<Surroundings>(true);
    // Takes the first sky found among the present ones, as a fallback for all.
    for (const Surroundings* air : airs)
        if (!sky)
            sky = air->GetSky();
    for (Surroundings* air : airs)
        air->SetSky(sky);
}

void Stadium::PlaceFireworksAtBall() const
{
    constexpr float BehindBoards = 91.7f, BetweenDegrees = 7;

    const GamePlayController* play = GamePlayController::Instance();
    const Ball*               ball = play ? play->GetBallController() : nullptr;
    const SimulatedBallData*  out  = ball ? ball->GetPath().GetBoundaryCrossing() : nullptr;
    if (!out)
        return;
    // The height is dropped, so the direction from the origin to the crossing is level. Starting
    // half a gap to one side puts two fireworks evenly around it, at -3.5 and 3.5 degrees; further
    // ones follow at 10.5 and so on.
    Vector3 place = glm::angleAxis(-BetweenDegrees / 2 * RadiansPerDegree, Up) *
                    (glm::normalize(Vector3(out->pos.x, 0, out->pos.z)) * BehindBoards);
    for (const Handle<Particles>& firework : m_FireworksAtBall)
    {
        if (firework)
            firework.Get()->GetTransform().SetPosition(place);
        // Turned for an empty handle as well, so the others keep their places.
        place = glm::angleAxis(BetweenDegrees * RadiansPerDegree, Up) * place;
    }
}

void Stadium::ShowFireworksParticle()
{
    if (!m_Modes || m_Modes.Get()->GetMode() != StadiumMode::Night || !GetIsShortMatch())
        return;
    // A replay shows the fireworks again, but without this sound.
    if (!ReplayManager::Instance().isReplay)
        SoundManager::Instance().PlayGameSFX(SoundEventID::SFX_StadiumFirework);
    // Moved before they are played below. This only places them: to be seen, they must be in
    // m_StadiumFireworksparticles too.
    PlaceFireworksAtBall();
    for (const Handle<Particles>& firework : m_StadiumFireworksparticles)
        if (firework)
            firework.Get()->Play();
}

void Stadium::Reset()
{
    // Stopped before the check for a replay, so fireworks of the live ball don't run on into it.
    for (const Handle<Particles>& firework : m_StadiumFireworksparticles)
        if (firework)
            firework.Get()->Stop();

    // During the third umpire's replay, that is shown instead of the score.
    const GamePlayController* play = GamePlayController::Instance();
    if (play && play->GetIsReplay())
        return;
    HideSideScreenCam();
    if (BigScreen* screen = GetBigScreen())
        screen->HideNotice();
}
