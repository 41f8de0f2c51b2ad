/*
 * Turns match events into crowd noise in two ways: single clips through PlayCrowdSound, and a
 * sustained swell whose volume and pitch follow m_Tension. The event handlers don't touch the
 * swell themselves; they give RiseTo a target and a time, and OnFrame then moves the tension there
 * and starts, adjusts or stops the sound. Independently of that, OnFrame lowers the mixer's whole
 * Crowd group while somebody speaks.
 */
#include "presentation/sounds/CrowdSounds.h"

#include "core/context/GameContext.h"
#include "core/sound/SoundManager.h"
#include "engine/reflection/Reflect.h"
#include "engine/time/Clock.h"
#include "match/ball/Ball.h"
#include "match/gameplay/GamePlayController.h"
#include "match/gameplay/MatchEvents.h"
#include "presentation/commentary/CommentaryManager.h"
#include "presentation/sounds/MatchSounds.h"
#include "ui/guide/GuidedTour.h"

REFLECT(CrowdSounds)
{}

namespace
{
constexpr const char* CrowdGroup = "Crowd";

constexpr float RunUpTension   = 0.35f;
constexpr float RunUpSeconds   = 2.5f;
constexpr float ThrowTension   = 0.6f;
constexpr float CalmingSeconds = 0.8f;

constexpr float DuckedVolume  = 0.45f;  // 7 dB
constexpr float DuckSeconds   = 0.6f;
constexpr float UnduckSeconds = 1.5f;

// In the nets there is no crowd.
bool GetHasCrowd()
{
    const GamePlayController* play = GamePlayController::Instance();
    // Also false during a replay and while no controller exists, so callers needn't check for
    // either.
    return play && play->GetMatchInfo() && !play->GetIsReplay();
}

void PlayCrowdSound(SoundEventID sound, float delaySeconds = 0)
{
    if (GetHasCrowd())
        PlayMatchSound(sound, delaySeconds);
}

SoundEventID GetCheerOfBoundary(const BallPath& path)
{
    // Distances are measured on the ground from the origin to the first bounce, ignoring height. A
    // bounce at x 60, z 50 is 78 m out and gets the one-bounce cheer, x 40, z 30 is 50 m and gets
    // the ordinary four, and x 20, z 20 is 28 m and gets the pushed four.
    constexpr float OneBounceMetres = 75, GroundFourMetres = 36;

    const SimulatedBallData* bounce = path.GetFirstBounce();
    // A path without a bounce is cheered as a six too, which also makes the pointer valid below.
    if (path.GetBoundaryRuns() == 6 || !bounce)
        return SoundEventID::SFX_SIX;
    const double metres = std::hypot(bounce->pos.x, bounce->pos.z);
    return metres > OneBounceMetres    ? SoundEventID::SFX_OneBounceFour
           : metres < GroundFourMetres ? SoundEventID::SFX_Push_Four
                                       : SoundEventID::SFX_Four;
}
}

void CrowdSounds::OnCreate()
{
    MatchEvents& events = MatchEvents::Get();
    events.onActorsPlaced.Add(*this, [this] { RiseTo(0, CalmingSeconds); });
    events.onBallArmed.Add(*this, [] {
        if (!GetHasCrowd() || GuidedTour::isFTUEPlaying())  // the first lessons have music
            return;
        SoundManager::Instance().PlaySoundOfCrowd();
        SoundManager::Instance().StopAnthem();
    });
    events.onRunUp.Add(*this, [this] { RiseTo(RunUpTension, RunUpSeconds); });
    events.onBallPassed.Add(this, &CrowdSounds::OnBallPassed);
    events.onChasePlanned.Add(this, &CrowdSounds::OnChasePlanned);
    events.onBallTaken.Add(*this, [this](const BallFielded&) { RiseTo(0, CalmingSeconds); });
    events.onBallDropped.Add(*this, [](const BallFielded&) { PlayCrowdSound(SoundEventID::SFX_CrowdGroan); });
    // Only direct throws at either set of stumps raise the tension; other throws leave it as it
    // is.
    events.onBallThrown.Add(*this, [this](const BallThrown& thrown) {
        if (thrown.type == ThrowType::kDirectThrowAtKeeperStump || thrown.type == ThrowType::kDirectThrowAtBowlerStump)
            RiseTo(ThrowTension, CalmingSeconds);
    });
    events.onBallDead.Add(this, &CrowdSounds::OnBallDead);
    events.onSignal.Add(this, &CrowdSounds::OnSignal);
}

void CrowdSounds::OnDestroy()
{
    // Asked first, so that nothing below calls Instance() on a sound manager that doesn't exist.
    if (!SoundManager::IsIntanceCreated())
        return;
    SoundManager::Instance().StopSound(SoundEventID::SFX_CrowdSwell);
    // The mixer isn't owned by this component, so a crowd destroyed in the middle of a comment
    // would otherwise leave its group ducked.
    Sound::Get().GetMixer().SetDucking(CrowdGroup, 1);
}

void CrowdSounds::OnBallPassed(const BallPassed& passed)
{
    RiseTo(0, CalmingSeconds);
    if (passed.isCloseToStumps)
        PlayCrowdSound(SoundEventID::SFX_CrowdGasp);
}

// The sound rises until the ball reaches the rope, or a fielder's hands.
void CrowdSounds::OnChasePlanned(const ChasePlanned& chase)
{
    constexpr float SecondsToLoudest = 1.8f;  // of the clips for a boundary

    GamePlayController&      play     = *GamePlayController::Instance();
    const BallPath&          path     = play.GetBallController()->GetPath();
    // A crossing counts only when fielderId is 0; with another id the event is treated as a catch
    // or an ordinary chase.
    const SimulatedBallData* crossing = chase.fielderId == 0 ? path.GetBoundaryCrossing() : nullptr;
    // A ball that reaches the rope without having been hit gets no cheer here and falls through to
    // the other branches.
    if (crossing && play.GetBallOutcome().isHit)
    {
        // This time needs no correction for slow motion, because UpdateSwell advances with the
        // scaled frame time.
        RiseTo(1, crossing->time);
        PlayCrowdSound(SoundEventID::SFX_CrowdEffect);
        // The delay of a clip runs in real time, so game seconds are divided by the clock's scale.
        // With 4 s to the call at half speed that makes 8 s, and the cheer starts after 6.2 s to
        // be loudest at the call. If the call is less than 1.8 s away, the cheer starts at once.
        const float secondsToCall = path.GetSecondsToBoundaryCall() / Clock::Get().GetScale();
        PlayCrowdSound(GetCheerOfBoundary(path), std::max(secondsToCall - SecondsToLoudest, 0.0f));
    }
    else if (chase.isCatch)
        RiseTo(1, chase.seconds);
    else
        RiseTo(0, 2 * CalmingSeconds);
}

void CrowdSounds::OnBallDead(const BallOutcome& outcome)
{
    const GamePlayController& play = *GamePlayController::Instance();
    RiseTo(0, CalmingSeconds);
    // A run out may stand only in the appeal, so it is looked up there as well, and counts only
    // once it is given.
    const bool isOut = outcome.outEvent != BattingStatus::kNone || (outcome.appeal.GetIsRunOut() && outcome.appeal.isGivenOut);
    const bool isCaughtOffEdge =
        outcome.outEvent == BattingStatus::kCatchOut && play.GetBallController()->isInsideOrOutSideEdge();
    // Not exclusive with the sounds below: a catch off the edge gets this clip and the roar.
    if (outcome.outEvent == BattingStatus::kOutEdge || outcome.appeal.kind == BattingStatus::kOutEdge || isCaughtOffEdge)
        PlayCrowdSound(SoundEventID::SFX_EdgeCaught);
    // Dismissals and hit boundaries roar. Other hits get a clip by their runs, 1 for a single and
    // 2 or more for SFX_Double, while a hit without a run is heard only if the user isn't batting.
    // A raised appeal keeps these clips silent, since OnSignal answers it.
    if (isOut || (outcome.isBoundary && outcome.isHit))
        PlayCrowdSound(SoundEventID::SFX_CrowdRoar);
    else if (outcome.isHit && !outcome.appeal.GetIsRaised() && (outcome.runs > 0 || !play.GetIsUserBatting()))
        PlayCrowdSound(outcome.runs == 0   ? SoundEventID::SFX_Dot
                       : outcome.runs == 1 ? SoundEventID::SFX_ThirdmanSingle
                                           : SoundEventID::SFX_Double);
}

void CrowdSounds::OnSignal(UmpireSignal signal)
{
    const Appeal& appeal = GamePlayController::Instance()->GetBallOutcome().appeal;
    // Without a raised appeal, an out signal plays nothing here. Not out gets its own clip after
    // an appeal for LBW, and a groan otherwise.
    if (signal == UmpireSignal::kOut && appeal.GetIsRaised())
        PlayCrowdSound(SoundEventID::SFX_CrowdRoar);
    else if (signal == UmpireSignal::kNotOut)
        PlayCrowdSound(appeal.kind == BattingStatus::kLBW ? SoundEventID::SFX_LbwNotOut : SoundEventID::SFX_CrowdGroan);
}

void CrowdSounds::RiseTo(float tension, float seconds)
{
    // Keeps the division below away from zero and stops the volume from jumping when an event
    // leaves almost no time.
    constexpr float ShortestSeconds = 0.3f;

    m_WantedTension    = GetHasCrowd() ? tension : 0;
    // The rate comes from the distance still to go, so the target is reached on time from wherever
    // the tension stands, upwards or downwards. From 0.35 to 1 in 2 s it is 0.325 a second. A
    // later call replaces target and rate.
    m_TensionPerSecond = std::abs(m_WantedTension - m_Tension) / std::max(seconds, ShortestSeconds);
}

void CrowdSounds::OnFrame()
{
    UpdateSwell(Clock::Get().GetFrameSeconds());
    // Ducking uses unscaled time, so it keeps its pace in slow motion while the swell slows down
    // with the game.
    UpdateDucking(Clock::Get().GetUnscaledFrameSeconds());
}

void CrowdSounds::UpdateSwell(float seconds)
{
    constexpr float LowestPitch = 0.98f, HighestPitch = 1.04f;

    SoundManager& sounds = SoundManager::Instance();
    // Moves on even when sound is switched off, so the swell comes back at the right level when it
    // is switched on again.
    m_Tension            = MoveTowards(m_Tension, m_WantedTension, m_TensionPerSecond * seconds);
    if (m_Tension <= 0 || !sounds.isSoundButtonOn)
        return sounds.StopSound(SoundEventID::SFX_CrowdSwell);

    // The swell is started only if it has no source yet; otherwise the running one is adjusted.
    // The second check covers a start that gave no source.
    const AudioSouceData* swell = sounds.GetAudioSourceData(SoundEventID::SFX_CrowdSwell);
    if (!swell)
        swell = sounds.PlayEventSound(SoundEventID::SFX_CrowdSwell, 0, true);
    if (!swell)
        return;
    // Tension scales the clip's own volume instead of replacing it. The pitch moves only slightly:
    // at a tension of 0.5 it is 1.01.
    swell->audioSource.Get()->SetVolume(m_Tension * sounds.GetClipInfo(SoundEventID::SFX_CrowdSwell)->clipVolume);
    swell->audioSource.Get()->SetPitch(Lerp(LowestPitch, HighestPitch, m_Tension));
}

void CrowdSounds::UpdateDucking(float seconds)
{
    // Sounds of the DRS category count as speech, just like the commentary.
    const bool isSpoken =
        CommentaryManager::Instance().GetIsSpeaking() || SoundManager::Instance().isCategorySoundPlaying("DRS");
    // The rate is the whole range divided by its time: 0.55 in 0.6 s, about 0.92 a second, on the
    // way down, and 0.55 in 1.5 s, about 0.37 a second, on the way up.
    m_Ducking = MoveTowards(m_Ducking, isSpoken ? DuckedVolume : 1,
                            (1 - DuckedVolume) * seconds / (isSpoken ? DuckSeconds : UnduckSeconds));
    Sound::Get().GetMixer().SetDucking(CrowdGroup, m_Ducking);
}
