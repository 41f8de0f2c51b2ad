/*
 * Answers match events with the sounds of bat, body, stumps, gloves and voices. The handlers
 * choose a clip from the event's data and hand it to PlayMatchSound, the common gate that drops
 * sounds in a replay or without a controller; the crowd and the cheerleaders use it too. The
 * keeper's instructions go to the sound manager directly, so OnBallArmed makes the same checks
 * itself. Clips are released when the component is destroyed.
 */
#include "presentation/sounds/MatchSounds.h"

#include "core/sound/SoundManager.h"
#include "engine/Random.h"
#include "engine/reflection/Reflect.h"
#include "match/ball/BallContact.h"
#include "match/batting/RunningTypes.h"
#include "match/cast/MatchTeams.h"
#include "match/gameplay/GamePlayController.h"
#include "match/gameplay/MatchEvents.h"
#include "match/gameplay/MatchInfo.h"
#include "presentation/scoreboard/ScoreTexts.h"

REFLECT(MatchSounds)
{}

namespace
{
SoundEventID GetSoundOfBat(const BallContact& contact)
{
    // The order matters: an edge sounds like an edge whatever its timing. Perfect timing counts
    // only off the front of the bat, and all other hits are told apart by the speed at which the
    // ball leaves: 10 m/s is soft, 12 m/s is not.
    if (contact.GetIsEdge())
        return SoundEventID::SFX_BatEdge;
    // The best sound is for what the meter calls perfect.
    if (contact.timing == ShotTiming::PERFECT && contact.batSide == BatCollisionType::FRONT_SURFACE)
        return SoundEventID::SFX_Perfact;
    constexpr float SoftHands = 12;  // metres a second: a slower ball was blocked, or dropped at the batsman's feet
    return glm::length(contact.velocity) < SoftHands ? SoundEventID::SFX_BatSoft : SoundEventID::SFX_EarlyLatePerfact;
}

// The keeper's calls are in Hindi. Online the opponent hears them too, so only India's keeper calls there.
bool GetIsIndianSpinner(const MatchInfo& match)
{
    const BowlerStats* bowler = match.GetCurrentBowler();
    if (!bowler || !bowler->GetIsSpinner())
        return false;
    // A fielding team with this display name qualifies at once, online too, and nobody's
    // nationality is looked at.
    const std::optional<TeamInfo> team = FindTeam(GetFieldingTeam(match, match.currentInningsIndex));
    if (team && team->m_DisplayName == "India")
        return true;
    const PlayerDetails* keeper = match.GetKeeper();
    // For other teams, such as a mixed eleven, the match must be offline and both keeper and
    // bowler must be Indian.
    if (match.laws.isOnline || !keeper || keeper->Nationality != Defines::Nationality::India)
        return false;
    const std::vector<PlayerDetails>& eleven = match.GetFieldingEleven(match.currentInningsIndex);
    // bowlerInTheMiddle has to be a valid index into the fielding eleven here, as neither the cast
    // nor the access checks it.
    return eleven[static_cast<std::size_t>(match.bowlerInTheMiddle)].Nationality == Defines::Nationality::India;
}
}

void PlayMatchSound(SoundEventID sound, float delaySeconds)
{
    // Doesn't ask for match info, so these sounds are heard in the nets too, unlike those of the
    // crowd.
    const GamePlayController* play = GamePlayController::Instance();
    if (play && !play->GetIsReplay())
        SoundManager::Instance().PlayGameSFX(sound, delaySeconds);
}

void MatchSounds::OnCreate()
{
    MatchEvents& events = MatchEvents::Get();
    events.onBallArmed.Add(this, &MatchSounds::OnBallArmed);
    events.onBallReleased.Add(this, &MatchSounds::OnBallReleased);
    events.onBallPitched.Add(*this, [](Vector3) { PlayMatchSound(SoundEventID::SFX_BallOnPitch); });
    events.onBallContact.Add(this, &MatchSounds::OnBallContact);
    events.onRunCall.Add(this, &MatchSounds::OnRunCall);
    // The same event serves keeper and fielders; only the clip differs.
    events.onBallTaken.Add(*this, [](const BallFielded& taken) {
        PlayMatchSound(taken.isKeeper ? SoundEventID::SFX_GloveSound : SoundEventID::SFX_Catch);
    });
    events.onWicketBroken.Add(*this, [](bool) { PlayMatchSound(SoundEventID::SFX_BowledNormal); });
    events.onAppeal.Add(*this, [](BattingStatus) { PlayMatchSound(SoundEventID::SFX_APPLEAL); });
}

// Releases the clips, or each match would leave more of them in memory.
void MatchSounds::OnDestroy()
{
    if (SoundManager::IsIntanceCreated())
        SoundManager::Instance().ReleaseAudioClips();
}

void MatchSounds::OnBallArmed()
{
    const GamePlayController& play = *GamePlayController::Instance();
    // In the nets there is no match info, and so no innings to take the number of balls from: the
    // keeper stays silent.
    if (const MatchInfo* match = play.GetMatchInfo(); match && !play.GetIsReplay())
        SoundManager::Instance().KeeperInstruction(match->GetInnings().TeamBallsFaced, GetIsIndianSpinner(*match));
}

void MatchSounds::OnBallReleased()
{
    constexpr float SirenDelay = 0.8f;  // the third umpire decides first

    GamePlayController& play = *GamePlayController::Instance();
    // The match info is asked for first, so a no-ball in the nets sets off no siren.
    if (play.GetMatchInfo() && play.GetBallOutcome().isNoBall)
        PlayMatchSound(SoundEventID::SFX_Noball_Siren, SirenDelay);
}

void MatchSounds::OnBallContact(const BallContact& contact)
{
    // Missing match info is what marks the nets. It changes only the sound of the stumps.
    const bool isInNets = !GamePlayController::Instance()->GetMatchInfo();
    switch (contact.kind)
    {
    case BallContact::Kind::Bat: return PlayMatchSound(GetSoundOfBat(contact));
    case BallContact::Kind::Pad:
    case BallContact::Kind::Body: return PlayMatchSound(SoundEventID::SFX_HitOnBody);
    case BallContact::Kind::Stumps: return PlayMatchSound(isInNets ? SoundEventID::SFX_BowledNormal : SoundEventID::SFX_Bowled);
    }
}

void MatchSounds::OnRunCall(const RunCall& call)
{
    // A silent call still arrives as an event, but makes no sound.
    if (!call.isAloud)
        return;
    // A refusal picks one of two clips at random, so that it varies; the other kinds of call share
    // one clip. The call's own delay applies to both.
    if (call.kind == RunCall::Kind::No)
        PlayMatchSound(Random::Other().Int(0, 2) == 0 ? SoundEventID::SFX_CallForWait : SoundEventID::SFX_CallForNotRun,
                       call.delay);
    else
        PlayMatchSound(SoundEventID::SFX_CallForRun, call.delay);
}
