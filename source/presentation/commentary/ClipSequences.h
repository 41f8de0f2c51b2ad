/*
 * Hands out the names of commentary clips so that the words for one kind of event vary from one
 * time to the next. A ClipCycle holds a list and a position in it, and ClipSequences owns one such
 * cycle for each group of clips. The short getters move the cycle behind them and return a view of
 * the name, while the longer ones take facts about the match as well. No sound is played here: the
 * caller passes the name on, and a name that it then drops has still used up its turn. The cycles
 * are independent, so a request for a six leaves the order of the fours alone.
 */
#pragma once

#include <cstddef>
#include <initializer_list>
#include <string_view>
#include <vector>

namespace Defines
{
// Declared without its values, which is enough to pass it by value in a declaration. An enum class
// declared like this has int as its underlying type, so the full definition has to keep int too.
enum class Nationality;
}
// Random and CommentarySituation appear below only as references, so their headers aren't needed
// here.
class Random;
struct CommentarySituation;

// A list of clips that are spoken in turn, so that none is repeated before all were used.
class ClipCycle
{
public:
    // Copies the views but not the characters, so the names must outlive the cycle; string
    // literals do. It is not explicit, which lets a function that takes a ClipCycle be called with
    // a bare list in braces, as AnyClipOf is.
    ClipCycle(std::initializer_list<std::string_view> names)
        : m_Names(names)
    {}

    // Moves the cycle, so it can't be used just to look at what comes next. Call it once for each
    // line and keep the result.
    std::string_view Next();
    // Being const, it leaves the turn order alone, so two calls may give the same clip. That suits
    // a list that is built for a single call and thrown away.
    std::string_view Any(Random& random) const;
    void             Shuffle(Random& random);

private:
    // Views into text that is owned elsewhere; here the literals written below.
    std::vector<std::string_view> m_Names;
    // Starts at the front, so a list that isn't shuffled begins with the clip written first.
    std::size_t                   m_Next = 0;
};

// The commentator's clips for frequent events. Each request moves to the next clip, whether it is spoken or not, and the order
// continues from match to match. Clips that are needed often have other words, which take turns too.
class ClipSequences
{
public:
    using Name = std::string_view;

    // Explicit, so that a Random is never turned into a whole set of clips by accident.
    explicit ClipSequences(Random& random);

    // With sixteen names in its list, sixteen requests pass before a clip for a four comes round
    // again.
    Name GetFourCommentarySequence() { return m_FourName.Next(); }
    // Also asked for when a six has interrupted the studio, and then without regard to how far the
    // ball went.
    Name GetSixCommentarySequence() { return m_SixName.Next(); }
    // The replay of a six takes its clip from here too, so a long six and its replay get two
    // neighbouring clips of the same list, not the same words twice.
    Name GetLongSixCommentarySequence() { return m_LongSixName.Next(); }
    Name GetSingleCommentarySequence() { return m_SinglesName.Next(); }
    Name GeDoubleCommentarySequence() { return m_DoublesName.Next(); }
    Name GetDefenceCommentarySequenceSection3() { return m_DefensiveShotSequence.Next(); }
    Name GetDefenceCommentarySequenceSection3Testmatch() { return m_DefensiveShotSequenceTestMatch.Next(); }
    Name GetDefenceCommentarySequenceSection1Testmatch() { return m_DefensiveSequenceSection1TestMatch.Next(); }
    Name GetMissTheBallCommentarySequence() { return m_MissTheBallTestMatch.Next(); }
    Name GetBallLeaveSequence() { return m_LeaveInTestMatch.Next(); }
    Name GetBallLeaveLegSideSequence() { return m_LeaveInLegSideTestMatch.Next(); }
    Name GetDuckShotBallSequence() { return m_DuckShotBall.Next(); }
    Name GetStrateToFielderSequence_Testmatch() { return m_StrateToFielder_Testmatch.Next(); }
    Name GetAfterWicketSequence() { return m_WicketSection1InTestMatch.Next(); }
    Name GetEdgedSequenceTestMatchReplay() { return m_EdgeAndCatchTestMatchReplay.Next(); }
    Name GetBackToPavilianSequence() { return m_BackToPavilian.Next(); }
    Name GetLunchSequence() { return m_LunchBreakTestMatch.Next(); }
    Name GetSessionStartSequence() { return m_TestMatchSessionStart.Next(); }
    Name GetSessionEndSequence() { return m_TestMatchSessionEnd.Next(); }
    Name GetNewballTakenSequence() { return m_NewBall.Next(); }
    // The clip is taken when the delayed line is set up, not when it is heard.
    Name GetEdgedSequence() { return m_Edged.Next(); }
    Name GetCaughtFreehitSequence() { return m_CaughtOnFreeHit.Next(); }
    Name GetStudioFirstHalfCommentary() { return m_StudioFirstHalf.Next(); }
    Name GetStudioSecondHalfCommentary() { return m_StudioSecondHalf.Next(); }
    Name GetBatsman50Sequence() { return m_Fifty.Next(); }
    Name GetStraightToFielder() { return m_StraightToFielder.Next(); }
    Name GetHitOnBodySequence() { return m_HitOnBody.Next(); }
    Name GetRunOutChanceCommentarySequence() { return m_RunOutChance.Next(); }
    Name getMissBallLowScoreSequence() { return m_MissOnLowScore.Next(); }
    Name GetCommentator1FillerSequence() { return m_CommentatorFillerC1.Next(); }
    Name GetCommentator2FillerSequence() { return m_CommentatorFillerC2.Next(); }

    // PlayReplayOfBoundary passes whether the ball came off the edge of the bat, and asks only
    // when the boundary was not a six.
    Name GetBoundaryCommentarySequence(bool isEdged);  // spoken during the replay of a four
    Name GetNoBallCommentarySequence(bool isTest);
    Name GetThirdUmpireRunOutFile(int partnership);
    Name GetAfterMissCommentarySequence(const CommentarySituation& now);          // before the next ball
    Name GetAfterMissCommentarySequenceSection3(const CommentarySituation& now);  // when the keeper has taken the ball
    Name GetAfterBoundaryCommentarySequence(const CommentarySituation& now);
    // Const, so it can't move a cycle and needs the Random for its choice. StartSessionInCutScene
    // works out the day from the number of the session, which counts from 0, and adds 1.
    Name GetDayWelcome(int day, Random& random) const;        // from 1
    Name GetPresentationSequence(Defines::Nationality home);  // the player of the match speaks with the accent of this country

private:
    // Shuffled
    ClipCycle m_FourName{ "comm_bangintogapforfour",
                          "comm_beauty",
                          "comm_beautiful4",
                          "comm_splendid4",
                          "comm_glorius4",
                          "comm_smashed4",
                          "comm_exquisitetiming",
                          "comm_hasfoundthegapboundary",
                          "comm_lovelytiming",
                          "comm_outstandingtouchdealing",
                          "comm_pickedthebones",
                          "comm_seeyoulater",
                          "comm_strongarea",
                          "comm_superbshot",
                          "comm_thatisfourdidnottimewell",
                          "comm_thatisfourperfection" };
    ClipCycle m_SixName{ "comm_beautifullypickedup", "comm_helpshimselfsix", "comm_highsix",
                         "comm_hammeredsix",         "comm_hugesix",         "comm_dispatch6",
                         "comm_intheair6",           "comm_6magnificent",    "comm_thats6picklengthearly",
                         "comm_readlength",          "comm_straightupinair" };
    // Used live for a six that first bounces more than LongSixMetres away, and in a replay for a
    // six of any length.
    ClipCycle m_LongSixName{ "comm_commentarybox",   "comm_gotholdofthatlongback",
                             "comm_Thatsmassive",    "comm_hittheballmagnificentlysix",
                             "comm_intothecrowdsix", "comm_monster",
                             "comm_superhit" };
    ClipCycle m_BoundaryName{ "comm_improvedplayer", "comm_middleofbat", "comm_excellentshot", "comm_goodshot" };
    ClipCycle m_SinglesName{ "comm_nudgesforsingle", "comm_ohshotbutonlysingle", "comm_quicksingle", "comm_strokesintothegap",
                             "comm_quicksingletaken" };
    ClipCycle m_DoublesName{ "comm_nicelytimed1comingback2", "comm_gapget2ifrunwell", "comm_ran1quicklyget2",
                             "comm_runfirstlookingsecond", "comm_get2easily" };
    ClipCycle m_DefensiveShotSequence{ "comm_nicelyhangsinfront", "comm_showingrespect", "comm_verywelldefended" };
    // The letters D, G, H and P are left out because they form the section 1 list below. Keep the
    // two lists apart, or one ball could be described twice in the same words.
    ClipCycle m_DefensiveShotSequenceTestMatch{ "cmm_defensiveshot_A_TestMatch", "cmm_defensiveshot_B_TestMatch",
                                                "cmm_defensiveshot_C_TestMatch", "cmm_defensiveshot_E_TestMatch",
                                                "cmm_defensiveshot_F_TestMatch", "cmm_defensiveshot_J_TestMatch",
                                                "cmm_defensiveshot_K_TestMatch", "cmm_defensiveshot_L_TestMatch",
                                                "cmm_defensiveshot_M_TestMatch", "cmm_defensiveshot_N_TestMatch",
                                                "cmm_defensiveshot_O_TestMatch" };
    ClipCycle m_DefensiveSequenceSection1TestMatch{ "cmm_defensiveshot_G_TestMatch", "cmm_defensiveshot_H_TestMatch",
                                                    "cmm_defensiveshot_D_TestMatch", "cmm_defensiveshot_P_TestMatch" };
    // A cycle of one clip gives the same words at each request. More clips can be added here
    // without a change to the callers.
    ClipCycle m_MissTheBallTestMatch{ "comm_looseshotplayeditbetter_TestMatch" };
    ClipCycle m_LeaveInTestMatch{ "comm_leave_F_outsideoffstump_TestMatch",
                                  "comm_leave_A_TestMatch",
                                  "comm_leave_B_TestMatch",
                                  "comm_leave_C_TestMatch",
                                  "comm_leave_D_TestMatch",
                                  "comm_leave_G_TestMatch",
                                  "comm_leave_H_TestMatch",
                                  "comm_goodleavebybatsman",
                                  "comm_excdelwellleft" };
    ClipCycle m_LeaveInLegSideTestMatch{ "comm_leave_E_TestMatch", "comm_leave_I_TestMatch" };
    ClipCycle m_DuckShotBall{ "comm_duckshotball_A_TestMatch", "comm_duckshotball_B_TestMatch" };
    // Used only in a Test while the computer bats. In other cases the line comes from
    // m_StraightToFielder.
    ClipCycle m_StrateToFielder_Testmatch{ "comm_hitstratetothefielder_A_TestMatch", "comm_hitstratetothefielder_B_TestMatch",
                                           "comm_hitstratetothefielder_C_TestMatch", "comm_hitstratetothefielder_D_TestMatch" };
    ClipCycle m_WicketSection1InTestMatch{ "comm_outbowled_B_TestMatch", "comm_outbowled_C_TestMatch",
                                           "comm_outbowled_D_TestMatch", "comm_ripper", "comm_edge_D_TestMatch" };
    // Reserved for the replay of an edged catch in a Test with English commentary; other replays
    // of a catch go through the commentary table.
    ClipCycle m_EdgeAndCatchTestMatchReplay{ "comm_edge_A_TestMatch", "comm_edge_B_TestMatch", "comm_edge_C_TestMatch" };
    ClipCycle m_BackToPavilian{ "comm_hastowalkbackpavilion_TestMatch", "comm_longwalkpavilion_TestMatch" };
    ClipCycle m_LunchBreakTestMatch{ "comm_lunchstatus_A", "comm_lunchstatus_B", "comm_lunchstatus_C", "comm_lunchstatus_D",
                                     "comm_lunchstatus_E" };
    // For the later sessions of a day. The first session is opened by a welcome from the two lists
    // below instead.
    ClipCycle m_TestMatchSessionStart{ "comm_session_start_A", "comm_session_start_B", "comm_session_start_C",
                                       "comm_session_start_D" };
    ClipCycle m_TestMatchSessionEnd{ "comm_session_end_A", "comm_session_end_B", "comm_session_end_C", "comm_session_end_D" };
    ClipCycle m_TestMatchWelcomeDay1{ "comm_welcomeday1d_A", "comm_welcomeday1d_B", "comm_welcomeday1d_C",
                                      "comm_welcomeday1d_D" };
    ClipCycle m_TestMatchWelcomeDayNext{ "comm_welcomedaynextday_A", "comm_welcomedaynextday_B", "comm_welcomedaynextday_C",
                                         "comm_welcomedaynextday_D", "comm_welcomedaynextday_E" };

    // In this order
    ClipCycle m_NoBallName{ "comm_noballcalled", "comm_noballumpire", "comm_noballnfreehit" };
    // With two clips and a fixed order, the requests simply alternate between them.
    ClipCycle m_NewBall{ "comm_newballhasbeentaken", "comm_newballcarefulshot" };
    ClipCycle m_Edged{ "comm_thatisedged", "comm_edgedbutsafe" };
    ClipCycle m_EdgedInReplay{ "comm_mistimedcompletely", "comm_ballnotquitethr" };
    ClipCycle m_CaughtOnFreeHit{ "comm_caughtfreehit2", "comm_freehitcaught" };
    // PlayStudioScript takes this list unless now.innings is 1, when it takes the second half.
    // Each half keeps its own position, so Script_1 is followed by Script_2 at the next request
    // for a first half.
    ClipCycle m_StudioFirstHalf{ "Script_1", "Script_2" };
    ClipCycle m_StudioSecondHalf{ "Script_3", "Script_4" };
    ClipCycle m_Fifty{ "comm_fiftyconfidence", "comm_treattowatch50", "comm_andthatisacrucial50" };
    ClipCycle m_StraightToFielder{ "comm_hitstraighttothefielder", "comm_batsmancannotfindgaptraighttothefielder",
                                   "comm_batsmanunluckyhitstraighttothefielder" };
    ClipCycle m_ThirdUmpireRunOut{ "comm_riskyrun", "comm_mixupendpartnership", "comm_mixupdangerous" };
    ClipCycle m_HitOnBody{ "comm_nastydelivery", "comm_reallyhurt", "comm_seriousdamage", "comm_seriouslyquickball",
                           "comm_nastydeliveryhurt" };
    // One clip is listed twice and so gets two of the six turns. The fixed order keeps them apart:
    // it is heard third and fifth, with another clip between.
    ClipCycle m_RunOutChance{ "comm_goneupstairs", "comm_hesitation",    "comm_onfieldumpire",
                              "comm_riskyrun",     "comm_onfieldumpire", "comm_takeonfielder" };
    ClipCycle m_MissOnLowScore{ "comm_eyesinextravagent_1", "comm_eyesinextravagent_2", "comm_eyesinextravagent_3",
                                "comm_eyesinextravagent" };
    ClipCycle m_AfterMiss{ "comm_kindofbatsman", "comm_missedoutonthatlastone" };
    ClipCycle m_Miss{ "comm_looseshotplayeditbetter", "comm_missedcompletelly", "comm_bowlednoclue", "comm_playsnmisses",
                      "comm_unablebrackfree" };
    // Here too a clip is listed twice, second and eighth of nine, so at least two others come
    // between its turns. Shuffling this list could put them side by side.
    ClipCycle m_AfterBoundary{ "comm_herewego",    "comm_carriedform", "comm_widerange",
                               "comm_licencetogo", "comm_wonderwhr",   "comm_showtime",
                               "comm_canhedoitag", "comm_carriedform", "comm_nobettersightbest" };
    // Each accent has its own cycle, so a presentation in one country doesn't use up the clips of
    // another.
    ClipCycle m_PresentationIndian{ "player_indian_1", "player_indian_2", "player_indian_3" };
    ClipCycle m_PresentationAsian{ "player_asian_1", "player_asian_2", "player_asian_3" };
    ClipCycle m_PresentationBritain{ "player_brit_1", "player_brit_2", "player_brit_3" };
    // The two commentators have separate lists and positions, so a filler from one doesn't move
    // the other on.
    ClipCycle m_CommentatorFillerC1{ "comm_comingback_filler_C1_A", "comm_comingback_filler_C1_B",
                                     "comm_comingback_filler_C1_C", "comm_comingback_filler_C1_D" };
    ClipCycle m_CommentatorFillerC2{ "comm_comingback_filler_C2_A", "comm_comingback_filler_C2_B",
                                     "comm_comingback_filler_C2_C", "comm_comingback_filler_C2_D" };
};
