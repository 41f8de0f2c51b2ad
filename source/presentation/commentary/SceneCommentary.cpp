#include "presentation/commentary/SceneCommentary.h"

#include "core/defines/Constants.h"
#include "engine/reflection/Reflect.h"
#include "match/gameplay/GamePlayController.h"
#include "match/gameplay/MatchInfo.h"
#include "presentation/commentary/CommentaryManager.h"
#include "presentation/commentary/DefineSoundFile.h"
#include "presentation/commentary/MatchCommentary.h"
#include "presentation/cutscenes/CutSceneEvents.h"

REFLECT(SceneCommentary)
{}

namespace
{
constexpr std::string_view LegendWalksIn = "comm_elvane_NewBatsmanGetReady_His1st_01";

int GetRunsOfBatsman(int playerId)
{
    const GamePlayController* play = GamePlayController::Instance();
    if (const MatchInfo* match = play ? play->GetMatchInfo() : nullptr)
        for (const BatsmanStats& batsman : match->GetBatsmen(match->currentInningsIndex))
            if (batsman.ID == playerId)
                return batsman.runScored;
    return 0;
}

// Tries several lines: the first one that isn't refused is spoken.
void WelcomeToInnings(CommentaryManager& commentator)
{
    const CommentarySituation& now = commentator.now;
    // The player may have skipped the scenes in which the rain began. Apart from rain, only a session ends during an innings.
    const bool                 isNewSession = now.isTest && now.ballsInSession == 0;
    if (std::exchange(commentator.memory.bAfterRain, false) || (now.balls > 0 && !isNewSession))
        commentator.PlayCommentaryWithFIleName(DefineSoundFile::After_Rain);
    commentator.StartSessionInCutScene();
    commentator.PlayCommentaryWithFIleName(now.innings == 0                ? DefineSoundFile::UmpireWalk_1
                                           : now.isTest && now.innings < 3 ? DefineSoundFile::SecondInninIntro
                                                                           : DefineSoundFile::UmpireWalk_2);
}

void IntroduceOpeners(CommentaryManager& commentator)
{
    const GamePlayController* play  = GamePlayController::Instance();
    const MatchInfo*          match = play ? play->GetMatchInfo() : nullptr;
    for (const int slot : { 0, 1 })
        if (const BatsmanStats* opener = match ? match->GetCurrentBatsman(slot) : nullptr;
            opener && opener->ID == Defines::elvaneeID)
            commentator.PlayCommentaryWithFIleName(LegendWalksIn);
    commentator.PlayCommentaryWithFIleName(commentator.now.innings == 0 ? DefineSoundFile::OpnerWalk_1
                                                                        : DefineSoundFile::OpnerWalk_2);
}

void CloseInnings(CommentaryManager& commentator)
{
    const CommentarySituation& now = commentator.now;
    if (now.isRaining && commentator.memory.bAfterRain)
        commentator.PlayCommentaryWithFIleName(DefineSoundFile::Rain_Walkoff);
    else if (now.isDeclared)
        commentator.PlayCommentaryWithFIleName(DefineSoundFile::DeclarationSignal1);
    else if (!now.isTest && now.innings == 0)
        commentator.SayNext(DefineSoundFile::EndOfInning);  // the last ball may have taken a wicket, which is told to its end
    else if (now.isTest && now.ballsLeftInSession <= 0)
        commentator.StartCorutine(0.2f, CommentaryLine::Clip(commentator.clips.GetSessionEndSequence()));
}

void TakeBailsOff(CommentaryManager& commentator)
{
    constexpr float SecondsToBails = 4.5f;

    commentator.memory.bAfterRain = commentator.now.isRaining;
    if (commentator.now.isRaining)
        commentator.PlayCommentaryWithFIleName(DefineSoundFile::Rain_BailsOff);
    else if (commentator.now.isTest)
        commentator.StartCorutine(SecondsToBails, CommentaryLine::Clip(commentator.clips.GetSessionEndSequence()));
}

void LetWinnerSpeak(CommentaryManager& commentator, int playerId)
{
    const GamePlayController* play  = GamePlayController::Instance();
    const MatchInfo*          match = play ? play->GetMatchInfo() : nullptr;
    for (const int innings : { 0, 1 })
        for (const PlayerDetails& player : match ? match->GetBattingEleven(innings) : std::vector<PlayerDetails>())
            if (player.ID == playerId)
                return commentator.PlayWinnersWords(player.Nationality);
    commentator.StopSound();
}

void SpeakOverCaption(CommentaryManager& commentator, const CutSceneStart& scene)
{
    const bool isLegend = scene.playerId == Defines::elvaneeID;
    switch (scene.panel)
    {
    case CutScenePanel::DismissedBatsman: return commentator.PlayBackToPavilion(GetRunsOfBatsman(scene.playerId));
    case CutScenePanel::BatsmanScore:
        commentator.StopSound();  // a remark on the running would otherwise block the line for the fifty
        return commentator.PlayCommentaryBasedOnCentury(GetRunsOfBatsman(scene.playerId), isLegend);
    case CutScenePanel::BowlerIntro: return commentator.SelectedBowlerIntoTheAttack();
    case CutScenePanel::Partnership:
        commentator.StopSound();
        return commentator.Say(
            CommentaryLine::Clip(Random::Other().Int(0, 2) == 0 ? "comm_partnership1" : "comm_partnership2"));
    case CutScenePanel::BatsmanIntro:
        if (isLegend)
            commentator.PlayCommentaryWithFIleName(LegendWalksIn);
        return;
    default: return;
    }
}
}

void SceneCommentary::OnCreate()
{
    CutSceneEvents::Get().onBegan.Add(this, &SceneCommentary::OnBegan);
    CutSceneEvents::Get().onSignal.Add(this, &SceneCommentary::OnSignal);
    CutSceneEvents::Get().onEnded.Add(this, &SceneCommentary::OnEnded);
}

void SceneCommentary::OnBegan(const CutSceneStart& scene)
{
    using enum CutSceneID;
    using namespace DefineSoundFile;
    CommentaryManager& commentator = GetCommentator(true);
    const auto         say         = [&commentator](std::string_view clip) { commentator.PlayCommentaryWithFIleName(clip); };
    switch (scene.id)
    {
    case kToss: return commentator.PlayTossCommentry();
    case kUmpireWalkIn:
    case KStartOfInning: return WelcomeToInnings(commentator);
    case KStartOfInning_New: return commentator.StartSessionInCutScene();
    case kBowlingTeamWalkIn:
        commentator.PlayFielderEntryCommentry();
        return say(commentator.now.innings == 0 ? FielderWalk_1 : FielderWalk_2);
    case kBattingTeamWalkIn1:
    case kBattingTeamWalkIn2:
    case kBattingTeamWalkIn3: return IntroduceOpeners(commentator);
    case KNationalAnthem: return say(NationalAnthemStandUp);
    case KSledgeBowlerHandOnHead: return say(BowlerUnlucky);
    case KWorstBowler1:
    case KWorstBowler2: return commentator.CaptanTalkToBowler();
    case kFieldChange:
    case KFieldChangeB:
        if (commentator.now.GetBallInOver() == 1 || commentator.now.GetBallInOver() == 5)
            say(FieldChange);
        return;
    case KEndOfInnings: return CloseInnings(commentator);
    case KExtraInnings: return commentator.PlayStudioScript();
    case KUmpireBailsOff: return TakeBailsOff(commentator);
    case KRainDiscussion: return say(Rain_UmpireTalking);
    case KRain:
        commentator.StopSound();
        commentator.PlayCommentaryWithCommonFolder(Rain_Umbrella);
        return;
    case KTournamentWinner:
        commentator.StopSound();
        if (!scene.isAnnounced)
            say(TournamentWin);
        return;
    case KFieldingTeamWin:
    case KBattingTeamWinA:
        // The wicket that has won the match is told to its end, but nobody talks any more of a last ball that was left alone.
        if (!commentator.memory.ball.isWicket)
            commentator.CancelDelayedLines();
        return commentator.StopAfterLine();
    case KPresentation: return LetWinnerSpeak(commentator, scene.playerId);
    default: return SpeakOverCaption(commentator, scene);
    }
}

void SceneCommentary::OnSignal(CutSceneID, std::string_view signal)
{
    if (signal == "EnableBatsmanStat" || signal == "EnableOpnerStat")
        IntroduceOpeners(GetCommentator(true));
    else if (signal == "DRSTaken")
    {
        GetCommentator().StopSound();
        GetCommentator().PlayCommentaryWithFIleName(DefineSoundFile::DRSTaken);
    }
}

// Stops the comment on a skipped scene, which would otherwise continue over the first ball or the score card.
void SceneCommentary::OnEnded(CutSceneID scene)
{
    using enum CutSceneID;
    // Their lines come late in the scene. Game time stands still on the score cards, so after a skipped scene the end of a session
    // would be told when the next one has begun.
    if (scene == KPresentation || scene == KUmpireBailsOff)
        GetCommentator().CancelDelayedLines();
    for (const CutSceneID opening :
         { kUmpireWalkIn, kBowlingTeamWalkIn, kBattingTeamWalkIn1, kBattingTeamWalkIn2, kBattingTeamWalkIn3, KStartOfInning,
           KStartOfInning_New, KExtraInnings, KRain, KRainDiscussion, KFieldingTeamWin, KBattingTeamWinA })
        if (scene == opening)
            GetCommentator().StopSound();
}
