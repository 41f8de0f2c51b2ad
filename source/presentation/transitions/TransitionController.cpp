/*
 * Runs one transition at a time, from a table with a row for each kind. showTransition stores the
 * callback and lets Begin reset the state; OnFrame then moves m_Moment through closing, waiting
 * and leaving, and Pose hands it to the wipe and the emblem. The pending callback is in
 * m_OnCovered, and it must have run before the bands may leave. A new transition first runs the
 * callback of the one that it replaces.
 */
#include "presentation/transitions/TransitionController.h"

#include "core/sound/SoundManager.h"
#include "engine/input/Input.h"
#include "engine/reflection/Reflect.h"
#include "engine/scenes/GameObject.h"
#include "engine/time/Clock.h"
#include "engine/time/Ease.h"
#include "engine/ui/Icon.h"
#include "engine/ui/OpacityGroup.h"
#include "engine/ui/Text.h"
#include "match/gameplay/GamePlayController.h"
#include "match/gameplay/MatchVisibility.h"
#include "presentation/cutscenes/CutSceneEvents.h"

REFLECT(TransitionController)
{
    FIELD(m_Wipe);
    FIELD(m_Emblem);
    FIELD(m_Number);
    FIELD(m_Sign);
    FIELD(m_Caption);
}

namespace
{
// The time for the bands to close, and again to leave.
constexpr float SweepSeconds = 0.3f;
constexpr float ReadSeconds  = 0.2f;  // for which a caption stays, even if the player skips

constexpr Color FromHex(unsigned rgb)
{
    // For example, the red of 0xE8890C is 0xE8 = 232, which gives 232 / 255 = 0.91.
    return { static_cast<float>(rgb >> 16) / 255, static_cast<float>(rgb >> 8 & 255) / 255,
             static_cast<float>(rgb & 255) / 255 };
}

using WipeStyle = TransitionWipe::Style;
// The flags at the end are hasSparks and hasShine; a style that omits them has neither.
constexpr WipeStyle GoldWipe{ FromHex(0xE8890C), FromHex(0x9C3F08), FromHex(0xFFE08A), true, true };
constexpr WipeStyle GreenWipe{ FromHex(0x1E9A5E), FromHex(0x083A26), FromHex(0xFFD84D), true, true };
constexpr WipeStyle RedWipe{ FromHex(0xC8372D), FromHex(0x4A0F1A), FromHex(0xFFB199), true };
constexpr WipeStyle BlueWipe{ FromHex(0x1F66B0), FromHex(0x0B2140), FromHex(0x74E3F2) };
constexpr WipeStyle VioletWipe{ FromHex(0x7A3FD1), FromHex(0x2A1260), FromHex(0xFFD84D), true };
constexpr WipeStyle NavyWipe{ FromHex(0x1B4262), FromHex(0x0E2032), FromHex(0x2F92F1) };

struct TransitionLook
{
    const char*  caption;
    const char*  number;  // replaces the icon
    const char*  icon;
    WipeStyle    wipe;
    // Counted from the moment at which the bands have closed, so neither sweep is included.
    float        coveredSeconds;
    bool         isBeforeReplay = false;  // it begins with a run-up that everybody has just seen, so it starts halfway
    SoundEventID sound          = SoundEventID::None;
};

// In the order of TransitionId.
constexpr TransitionLook TransitionLooks[] = {
    { "Four!", "4", "", GoldWipe, 0.9f, true, SoundEventID::SFX_CrowdSwell },
    { "Six!", "6", "", GreenWipe, 1.1f, true, SoundEventID::SFX_CrowdRoar },
    { "WICKET!", "", "stumps", RedWipe, 1, true, SoundEventID::SFX_CrowdRoar },
    { "THIRD UMPIRE", "", "video", BlueWipe, 0.9f },
    { "ARDENTIA CRICKET", "", "redBall", NavyWipe, 0.25f },
    { "REVIEW", "", "eye", BlueWipe, 0.8f, true },
    { "FREE HIT!", "", "bat", VioletWipe, 1, false, SoundEventID::SFX_CrowdSwell },
    { "INNINGS BREAK", "", "chat", NavyWipe, 0.9f },
    { "DRINKS BREAK", "", "clock", BlueWipe, 0.9f },
    { "PRESENTATION", "", "trophy", NavyWipe, 0.9f },
    { "CHALLENGE COMPLETED", "", "trophy", GreenWipe, 1.4f, false, SoundEventID::SFX_CrowdRoar },
    { "CHALLENGE FAILED", "", "cross", RedWipe, 1.4f, false, SoundEventID::SFX_CrowdGroan },
};
// This compares only the number of rows. Their order must be kept by hand, because the id is the
// index.
static_assert(std::size(TransitionLooks) == static_cast<std::size_t>(TransitionId::ChallengeFailed) + 1);

// The id must not be None: its -1 would become a huge index. showTransition and OnFrame both
// return before they get here with it.
const TransitionLook& GetTransitionLook(TransitionId id)
{
    return TransitionLooks[static_cast<std::size_t>(id)];
}
}

void TransitionController::showTransition(TransitionId id, std::function<void()> onCovered)
{
    TransitionController* controller = s_Instance.Get();
    if (!controller || id == TransitionId::None)
        return onCovered();
    // The old callback has to run before m_OnCovered is overwritten, or the match would wait for
    // it forever.
    controller->CallOnCovered();  // for a transition that is cut short
    controller->m_OnCovered = std::move(onCovered);
    controller->Begin(id);
}

void TransitionController::SetIsHeld(bool isHeld)
{
    if (TransitionController* controller = s_Instance.Get())
        controller->m_IsHeld = isHeld;
}

void TransitionController::OnCreate()
{
    s_Instance = this;
    CutSceneEvents::Get().onEnded.Add(*this, [this](CutSceneID) { m_SceneEndedIn = Clock::Get().GetStepNumber(); });
}

void TransitionController::Begin(TransitionId id)
{
    // If another transition still covers the screen, or a cut scene has just ended, this one starts fully covered, or the pitch
    // would be visible for a moment.
    constexpr int StepsToGoOn  = 3;  // the most steps between a scene and its transition
    // With a scene that ended in step 100, transitions up to step 103 start covered. The -1 from
    // before the first scene is excluded, or it would count as a recent end in the first steps.
    const bool    isAfterScene = m_SceneEndedIn >= 0 && Clock::Get().GetStepNumber() - m_SceneEndedIn <= StepsToGoOn;
    const bool    isCovered =
        isAfterScene || (currentTransitionId != TransitionId::None && m_Moment.entered == 1 && m_Moment.left == 0);
    currentTransitionId = id;
    // The other two members go back to 0. A transition that starts covered skips the closing
    // sweep, and its waiting time begins with the next OnFrame.
    m_Moment            = { .entered = isCovered ? 1.f : 0.f };
    // A hold doesn't carry over, so SetIsHeld(true) takes effect only if it is called after
    // showTransition.
    m_IsHeld            = false;
    m_IsHurried         = false;

    const TransitionLook& look = GetTransitionLook(id);
    m_Caption.Get()->SetText(look.caption);
    m_Number.Get()->SetText(look.number);
    m_Sign.Get()->GetGameObject().SetActive(*look.icon != 0);
    if (*look.icon != 0)
        m_Sign.Get()->SetIcon(look.icon);
    m_Wipe.Get()->GetGameObject().SetActive(true);
    // Sets the first pose at once, so that the wipe doesn't appear with the last state of the
    // previous transition.
    Pose();

    // If the match is restarted from the pause menu, the callback must not run in the new innings.
    if (const GamePlayController* play = GamePlayController::Instance())
        play->GetVisibility().Hide(*this, Sight::ForTimeline);
    if (look.sound != SoundEventID::None)
        SoundManager::Instance().PlayGameSFX(look.sound);
}

void TransitionController::OnFrame()
{
    if (currentTransitionId == TransitionId::None)
        return;
    const float seconds = Clock::Get().GetUnscaledFrameSeconds();
    // The time counts only from the frame after the bands have closed, so `seconds` above 0 means
    // that the screen was fully covered.
    if (m_Moment.entered < 1)
        m_Moment.entered = Clamp01(m_Moment.entered + seconds / SweepSeconds);
    else
        m_Moment.seconds += seconds;

    const Input& input            = Input::Get();
    // Stays set until the next Begin, so a press while the bands are still closing counts too.
    m_IsHurried                   = m_IsHurried || input.GetConfirmWentDown() || input.GetPressWentDown();
    const TransitionLook& look    = GetTransitionLook(currentTransitionId);
    const float           covered = m_IsHurried ? std::min(ReadSeconds, look.coveredSeconds) : look.coveredSeconds;
    // "Four!" calls back after 0.45 s and leaves after 0.9 s. If the player hurries it, `covered`
    // is 0.2, so these become 0.1 s and 0.2 s.
    const bool            isDue   = m_Moment.seconds >= (look.isBeforeReplay ? covered / 2 : covered);
    // The callback and the first step of leaving never share a frame. So the callback can still
    // hold the screen, or start another transition, which then finds the screen covered and goes
    // on without a gap.
    if (isDue && m_OnCovered)
        CallOnCovered();
    else if (m_Moment.seconds >= covered && !m_IsHeld)
        m_Moment.left = Clamp01(m_Moment.left + seconds / SweepSeconds);
    Pose();
    if (m_Moment.left < 1)
        return;
    // Must come after Pose, which looks up the style by this id.
    currentTransitionId = TransitionId::None;
    m_Wipe.Get()->GetGameObject().SetActive(false);
}

// Also runs when no callback is waiting; then it only restores the visibility.
void TransitionController::CallOnCovered()
{
    if (const GamePlayController* play = GamePlayController::Instance())
        play->GetVisibility().Restore(*this);
    // The member is emptied before the call, because the callback may call showTransition, which
    // comes back here and would run it a second time. The local copy keeps the function alive
    // while it runs.
    if (const std::function<void()> onCovered = std::exchange(m_OnCovered, nullptr))
        onCovered();
}

// The emblem drops in as the bands close, grows slowly, and leaves with them.
void TransitionController::Pose()
{
    constexpr float SlamSeconds = 0.32f, SlamFrom = 2.6f, SwellPerSecond = 0.06f, LeavingWay = 1500;

    m_Wipe.Get()->Show(GetTransitionLook(currentTransitionId).wipe, m_Moment);
    // Seconds since the bands were 60% in. At `entered` = 1 this is 0.4 * 0.3 = 0.12, and
    // m_Moment.seconds continues from there without a jump.
    const float shown = std::max(0.f, (m_Moment.entered - 0.6f) * SweepSeconds + m_Moment.seconds);
    // OutBack passes 1 before it settles, so the emblem shrinks from 2.6 to slightly less than its
    // size and springs back.
    const float slam  = Apply(Ease::OutBack, Clamp01(shown / SlamSeconds));

    OpacityGroup& emblem = *m_Emblem.Get();
    // Fully visible after 0.1 s. While leaving, it stays so until `left` is 1/3 and is gone at
    // 2/3.
    emblem.SetAlpha(Clamp01(shown * 10) * Clamp01(2 - m_Moment.left * 3));
    // The slow growth ends after 2 s, at 0.12, however long the screen is held.
    emblem.GetTransform().SetLocalScale(Vector3(glm::mix(SlamFrom, 1.f, slam) + std::min(shown, 2.f) * SwellPerSecond));
    UiRect::Of(emblem.GetGameObject()).SetPosition({ LeavingWay * Apply(Ease::InQuad, m_Moment.left), 0 });
}
