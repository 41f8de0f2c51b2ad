#include "tools/match/MatchCheats.h"

#include "core/settings/DeveloperMode.h"
#include "data/tables/GameDataReader.h"
#include "engine/Log.h"
#include "engine/reflection/Reflect.h"
#include "engine/scenes/GameObject.h"
#include "engine/ui/Text.h"
#include "match/batting/BatsmanController.h"
#include "match/bowling/BowlerController.h"
#include "match/gameplay/CSimulator.h"
#include "match/gameplay/GamePlayController.h"
#include "match/gameplay/MatchFlow.h"
#include "modes/challenges/ChallengeMode.h"
#include "modes/challenges/ChallengeTexts.h"
#include "presentation/stadium/CrowdMood.h"
#include "ui/SceneParts.h"

#include <fmt/format.h>

REFLECT(MatchCheats)
{
    FIELD(inGameCheatControlButton);
    FIELD(CheatPanelParent);
    FIELD(m_ReadOut);
    METHOD(OnInGameCheatControlClick);
    METHOD(IncreaseTimeScale);
    METHOD(DecreaseTimeScale);
    METHOD(NextAction);
    METHOD(ChangeArm);
    METHOD(ChangeSide);
    METHOD(SimulateChase);
    METHOD(NextThrow);
    METHOD(AskThirdUmpire);
    METHOD(DropCatches);
    METHOD(NextCrowdReaction);
    METHOD(ReloadFielderData);
}

namespace
{
// Null until a bowler is chosen.
BowlerController* FindBowlerToCheat()
{
    const GamePlayController* play   = GamePlayController::Instance();
    BowlerController*         bowler = play ? play->GetBowlerController() : nullptr;
    return bowler && bowler->GetCurrentBowlerStat() ? bowler : nullptr;
}

// One line for each goal; empty in other matches.
std::string DescribeChallenge()
{
    std::string words;
    if (const ChallengeMode* mode = FindChallengeMode())
        for (const ObjectiveGroup& group : mode->GetTracker().GetObjectives())
        {
            words += "\n" + group.description;
            for (const ObjectivesProgressData& goal : group.objectives)
                words += fmt::format("   {}: {}/{}", GetObjectiveTitle(goal), goal.current, goal.target);
        }
    return words;
}

void RestyleBowler(void (*change)(BowlerStats&))
{
    BowlerController* bowler = FindBowlerToCheat();
    if (!bowler || bowler->GetIsBowlingStarted())
        return;
    BowlerStats style = *bowler->GetCurrentBowlerStat();
    change(style);
    bowler->OverrideAction(style.bowlingAnimType, style.bowlingHand, style.bowlingSide);
}
}

void MatchCheats::OnStart()
{
    SetShown(inGameCheatControlButton, DeveloperMode::isOn);
}

void MatchCheats::OnInGameCheatControlClick()
{
    constexpr int TapsToToggle = 6;
    if (++count % TapsToToggle != 0)
        return;
    const bool isActive = count / TapsToToggle % 2 == 1;
    Log::Info(isActive ? "Cheats of the match: on" : "Cheats of the match: off");
    SetShown(CheatPanelParent, isActive);
}

void MatchCheats::OnFrame()
{
    const BowlerController*  bowler = CheatPanelParent && CheatPanelParent.Get()->GetIsActive() ? FindBowlerToCheat() : nullptr;
    const BatsmanController* batsmen = bowler ? GamePlayController::Instance()->GetBatsmanController() : nullptr;
    if (batsmen)
        SetWords(m_ReadOut,
                 fmt::format("{}   {}   {}   release x{:.2f}\ncell {}   shot {}   case {}   throw {}   third umpire {}   "
                             "catches {}   crowd {}",
                             ToText(bowler->GetCurrentBowlerStat()->bowlingAnimType),
                             GetIsLeftArm(bowler->GetBowlerArmAndSide()) ? "LeftArm" : "RightArm",
                             GetIsOverTheWicket(bowler->GetBowlerArmAndSide()) ? "OverTheWicket" : "RoundTheWicket",
                             bowler->GetTimeScaleAtBallRelease(), bowler->GetBowlerGridIndex(),
                             batsmen->GetStroke() ? batsmen->GetStroke()->shot.shotIndex : -1,
                             ToText(batsmen->getAIBattingCaseIndex()), DeveloperMode::throwType,
                             DeveloperMode::asksThirdUmpire ? "always" : "if close",
                             DeveloperMode::dropsCatches ? "dropped" : "as usual", ToText(m_Crowd)) +
                     DescribeChallenge());
}

void MatchCheats::ChangeTimeScale(float steps)
{
    constexpr float Step = 0.05f, Slowest = 0.2f, Fastest = 0.85f;
    if (BowlerController* bowler = FindBowlerToCheat())
        bowler->SetTimeScaleAtBallRelease(std::clamp(bowler->GetTimeScaleAtBallRelease() + steps * Step, Slowest, Fastest));
}

void MatchCheats::NextAction()
{
    RestyleBowler([](BowlerStats& style) {
        constexpr int LastAction = static_cast<int>(Defines::BowlingAnimType::Fast_Wexley);
        style.bowlingAnimType = static_cast<Defines::BowlingAnimType>(static_cast<int>(style.bowlingAnimType) % LastAction + 1);
    });
}

void MatchCheats::ChangeArm()
{
    RestyleBowler([](BowlerStats& style) {
        style.bowlingHand =
            style.bowlingHand == Defines::BowlerArm::kLeft ? Defines::BowlerArm::kRight : Defines::BowlerArm::kLeft;
    });
}

void MatchCheats::ChangeSide()
{
    RestyleBowler([](BowlerStats& style) {
        style.bowlingSide =
            style.bowlingSide == BowlingSide::kOverTheWicket ? BowlingSide::kRoundTheWicket : BowlingSide::kOverTheWicket;
    });
}

void MatchCheats::SimulateChase(int result)
{
    GamePlayController::Instance()->GetFlow().Simulate(SimulationType::SIMULATE_FULL_INNINGS,
                                                       static_cast<ForcedResult>(result));
}

void MatchCheats::NextThrow()
{
    constexpr int ThrowTypes = static_cast<int>(ThrowType::kDirectThrowAtBowlerHands_OneBounce) + 1;
    DeveloperMode::throwType = (DeveloperMode::throwType + 1) % ThrowTypes;
}

void MatchCheats::AskThirdUmpire()
{
    DeveloperMode::asksThirdUmpire = !DeveloperMode::asksThirdUmpire;
}

void MatchCheats::DropCatches()
{
    DeveloperMode::dropsCatches = !DeveloperMode::dropsCatches;
}

void MatchCheats::NextCrowdReaction()
{
    m_Crowd = static_cast<CrowdReactionType>((static_cast<int>(m_Crowd) + 1) % static_cast<int>(CrowdReactionType::Count));
    for (CrowdMood* crowd : GameObject::FindAll<CrowdMood>())
        crowd->PlayAnimation(m_Crowd);
}

void MatchCheats::ReloadFielderData()
{
    if (!GameDataReader::Instance().UpdateFielderData())
        Log::Warning("The fielders' tables can't be read: the old ones stay.");
}
