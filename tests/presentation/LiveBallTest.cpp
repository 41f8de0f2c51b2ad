#include "core/settings/Settings.h"
#include "core/sound/SoundManager.h"
#include "engine/animation/Animator.h"
#include "engine/drawing/Material.h"
#include "engine/drawing/MeshRenderer.h"
#include "engine/drawing/TrailRenderer.h"
#include "engine/reflection/Type.h"
#include "engine/scenes/GameObject.h"
#include "engine/sound/Sound.h"
#include "engine/ui/Ui.h"
#include "match/ball/Ball.h"
#include "match/ball/BallContact.h"
#include "match/ball/Stumps.h"
#include "match/bowling/PitchCursor.h"
#include "match/gameplay/Commands.h"
#include "match/gameplay/GamePlayController.h"
#include "match/gameplay/MatchEvents.h"
#include "match/gameplay/Presenters.h"
#include "match/gameplay/ReplayData.h"
#include "presentation/commentary/CommentaryManager.h"
#include "tests/TestGame.h"

#include <SDL.h>

namespace
{
// A gamepad in the player's hands.
class Gamepad
{
public:
    Gamepad()
    {
        SDL_InitSubSystem(SDL_INIT_GAMECONTROLLER);
        SDL_VirtualJoystickDesc pad{};
        pad.version  = SDL_VIRTUAL_JOYSTICK_DESC_VERSION;
        pad.type     = SDL_JOYSTICK_TYPE_GAMECONTROLLER;
        pad.naxes    = SDL_CONTROLLER_AXIS_MAX;
        pad.nbuttons = SDL_CONTROLLER_BUTTON_MAX;
        pad.userdata = this;
        pad.Rumble   = [](void* self, Uint16 strength, Uint16) {
            Gamepad& felt   = *static_cast<Gamepad*>(self);
            felt.m_Strength = std::max<int>(felt.m_Strength, strength);
            return 0;
        };
        m_Device = SDL_GameControllerOpen(SDL_JoystickAttachVirtualEx(&pad));
    }
    ~Gamepad()
    {
        SDL_GameControllerClose(m_Device);
        SDL_QuitSubSystem(SDL_INIT_GAMECONTROLLER);
    }

    // The strongest shake since the last call.
    int Feel()
    {
        SDL_GameControllerRumble(m_Device, 0, 0, 0);
        return std::exchange(m_Strength, 0);
    }

private:
    SDL_GameController* m_Device   = nullptr;
    int                 m_Strength = 0;
};

// A sound has the name of its event; words and pictures are found as a player finds them.
bool GetIsNoticed(const std::string& sign)
{
    const GamePlayController& play = *GamePlayController::Instance();
    if (const std::optional<SoundEventID> sound = FromText<SoundEventID>(sign))
        return SoundManager::Instance().isSoundPlaying(*sound);
    if (sign == "trail")
        return play.GetBallController()->GetComponent<TrailRenderer>()->GetIsGrowing();
    if (sign == "lit stumps")
        return play.GetStumpAtBatsman()->GetGameObject().GetBelow<MeshRenderer>()->GetMaterial()->GetColor("_BaseColor") !=
               Color();
    if (sign == "ForUser" || sign == "ForOpponent")  // their cheerleaders dance
        return !GameObject::Find(sign)->GetBelow<Animator>()->GetIsInFirstState();
    return Ui::Get().Find(sign).has_value();
}
}

TEST(LiveBall, IsSeenHeardFeltAndToldFromTheContactToTheCrowd)
{
    using Kind = BallContact::Kind;
    struct Case
    {
        const char*           ball;
        BallContact           contact;
        std::set<std::string> signs;
    };
    const Vector3 six = FromEulerDegrees({ -40, 100, 0 }) * Forward * 40.0f;
    // Each shakes the gamepad more than the one before it.
    const Case    cases[] = {
        { "edged",
             { .velocity = { 8, 2, -12 }, .batSide = BatCollisionType::OUTSIDE_EDGE },
             { "SFX_CrowdNoise", "SFX_BatEdge", "SFX_Catch", "Speed" } },
        { "on the pad", { .kind = Kind::Pad, .velocity = { 1, 0, -3 } }, { "SFX_HitOnBody", "SFX_APPLEAL" } },
        { "six",
             { .velocity = six, .batSide = BatCollisionType::FRONT_SURFACE },
             { "SFX_Perfact", "trail", "commentator", "SFX_SIX", "SFX_CrowdRoar", "ForUser", "SIX" } },
        { "bowled",
             { .kind = Kind::Stumps, .velocity = { 0, 1, 9 } },
             { "SFX_Bowled", "lit stumps", "commentator", "SFX_CrowdRoar", "ForOpponent", "OUT" } },
    };

    TestGame game({ .start = TestGame::Start::Engine, .frameSeconds = 1.0 / 30 });
    Gamepad  pad;
    game.LoadScene("Mode_Gameplay");
    ASSERT_TRUE(game.Play("tap P1\n tap P2\n tap Next"));
    GamePlayController& play = *GamePlayController::Instance();
    Ball&               ball = *play.GetBallController();
    play.GetPresenters()     = {};  // no scenes between the balls
    MatchEvents::Get().onBallArmed.Add(play, [&] { play.GetCommands().Push(ContinueCommand{}); });

    // The commentator speaks about this ball, and the crowd makes room for that.
    bool        hasBegun    = false;
    float       crowd       = 1;
    const auto  getCrowd    = [] { return Sound::Get().GetMixer().GetVolume("Crowd"); };
    const auto& commentator = CommentaryManager::Instance();
    const auto  isNoticed   = [&](const std::string& sign) {
        return sign == "commentator" ? hasBegun && commentator.GetIsSpeaking() && getCrowd() < 0.6f * crowd
                                        : GetIsNoticed(sign);
    };
    CommentaryManager::Instance().onLineStarted.Add(play, [&](const std::string&) { hasBegun |= ball.GetIsBallReleased(); });

    int felt = 0;
    for (const Case& c : cases)
    {
        SCOPED_TRACE(c.ball);
        bool isMarked = false;
        ASSERT_TRUE(game.RunUntil(
            [&] {
                isMarked |= play.GetPitchCursor()->GetComponent<MeshRenderer>()->GetIsEnabled();
                return ball.GetIsBallReleased() && ball.GetIsOnWayToBatsman();
            },
            60));
        EXPECT_TRUE(isMarked) << "where it will pitch";

        Delivery straight = ball.GetDelivery();  // or nobody would appeal
        straight.Aim(straight.release, { 0, straight.pitchPoint.y, StumpsZ });
        ball.SetDelivery(straight);
        pad.Feel();
        hasBegun            = false;
        crowd               = getCrowd();
        BallContact contact = c.contact;
        contact.place       = { 0, 0.8f, 9 };
        play.GetRecorder().Commit(contact);

        std::set<std::string> missing = c.signs;
        EXPECT_TRUE(game.RunUntil(
            [&] {
                std::erase_if(missing, isNoticed);
                return missing.empty();
            },
            12))
            << testing::PrintToString(missing);
        const int strength = pad.Feel();
        EXPECT_GT(strength, felt);
        felt = strength;
        play.ResetGamePlayCycle(false, false, false);
    }
    for (const bool isOn : { true, false })
    {
        Settings::SetIsOn(Settings::Switch::Vibration, isOn);
        MatchEvents::Get().onWicketBroken.Call(true);
        EXPECT_EQ(pad.Feel() > 0, isOn);
    }
}
