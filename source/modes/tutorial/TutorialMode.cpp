#include "match/gameplay/MatchMode.h"

#include "engine/resources/Resources.h"
#include "engine/scenes/GameObject.h"
#include "engine/scenes/Template.h"
#include "match/bowling/BowlerController.h"
#include "match/bowling/PitchGrid.h"
#include "match/gameplay/Drivers.h"
#include "match/gameplay/GamePlayController.h"
#include "match/gameplay/MatchEvents.h"
#include "match/gameplay/MatchInfo.h"
#include "match/gameplay/MatchProgress.h"
#include "match/gameplay/Scoring.h"
#include "modes/tutorial/GameplayTutorial.h"
#include "ui/guide/GuidedTour.h"

namespace
{
constexpr const char* LessonsPath = "UI/Tutorial/Lessons";

// The next ball that the player faces.
const TutorialGameplayBattingData& GetBattingData(const MatchInfo& match)
{
    return GetPlannedBall(GameplayTutorial::Instance()->GetLessons().ballsFaced, match.GetInnings().TeamBallsFaced);
}

// The player faces another kind of bowler with each ball, so the bowler changes during the over. The player's own bowler is the
// best fast one, who knows the delivery of the lesson.
void BringOnBowlerOfLesson(MatchInfo& match)
{
    const Defines::BowlerType type = match.GetIsUserBatting() ? GetBattingData(match).bowlerType : Defines::BowlerType::kFast;
    const auto&               bowlers = match.GetBowlers(match.currentInningsIndex);
    const auto getSkill = [type](const BowlerStats& bowler) { return bowler.type == type ? bowler.bowlingSkill : -1; };
    const auto best     = std::ranges::max_element(bowlers, {}, getSkill);
    if (best != bowlers.end() && best->type == type && best->ID != match.GetCurrentBowler()->ID)
        BringOnBowler(match, static_cast<int>(best - bowlers.begin()));
}

// A match of a few planned balls, without toss, scenes or anything else around it.
class TutorialMode : public MatchMode
{
public:
    ModeFeatures GetFeatures() const override
    {
        return { .isSaved          = false,
                 .hasToss          = false,
                 .hasElevens       = false,
                 .hasReplays       = false,
                 .hasScenes        = false,
                 .hasPlayerScenes  = false,
                 .hasFillUpScenes  = false,
                 .hasDrinks        = false,
                 .hasOverEndGraphs = false,
                 .hasScoreCards    = false,
                 .hasResultScreen  = false,
                 .hasMatchRewards  = false,
                 .hasSelections    = false,
                 .hasPause         = false,
                 .isGuidedTour     = true };
    }

    void Join(GamePlayController& play) override
    {
        m_Play = &play;
        MatchEvents::Get().onInningsBegun.Add(play, [&play](const MatchInfo&) { BringOnBowlerOfLesson(*play.GetMatchInfo()); });
        if (const std::shared_ptr<Template> lessons = Resources::Get().Load<Template>(LessonsPath))
            lessons->Instantiate();
    }

    MatchSetup GetSetup(const MatchTerms& terms) const override
    {
        MatchSetup setup    = GetMatchSetup(terms);
        setup.isUserBatting = true;
        return setup;
    }

    // Sets a field with gaps where the shots of the lessons go.
    void PrepareMatch(MatchInfo& match) override
    {
        constexpr int FieldOfLessons = 19;

        match.GetInnings().iFieldingMode = PresetFieldingMode::kFieldingAttacking;
        match.GetInnings().iFieldingType = FieldOfLessons;
    }

    void AdjustDrivers(Drivers& drivers) const override
    {
        if (drivers.bowler == Driver::Computer)
            drivers.bowler = drivers.field = Driver::Scripted;
    }

    std::optional<PlannedBall> GetScriptedBall() const override
    {
        constexpr float                    SpeedBar = 0.5f;
        const TutorialGameplayBattingData& ball     = GetBattingData(*m_Play->GetMatchInfo());
        // Another squad may have no bowler who knows this delivery.
        const auto&                        deliveries = m_Play->GetBowlerController()->GetInput().GetAbility().deliveries;
        const bool isKnown = deliveries.empty() || std::ranges::count(deliveries, ball.bowlingDeliveryType) > 0;
        return PlannedBall{ PitchGrid.GetCenter(ball.bowlingCellIndex), isKnown ? ball.bowlingDeliveryType : deliveries.front(),
                            ball.swingPercent, SpeedBar };
    }

    void OnBallScored(MatchInfo& match, const BallOutcome&) override
    {
        const auto faced = static_cast<std::size_t>(match.GetInnings().TeamBallsFaced);
        if (match.GetIsUserBatting() && faced >= GameplayTutorial::Instance()->GetLessons().ballsFaced.size())
            Declare(match);
        else
            BringOnBowlerOfLesson(match);
    }

private:
    GamePlayController* m_Play = nullptr;  // the owner of this object
};

const bool IsTutorialRegistered = RegisterMatchMode(Defines::GameMode::QUICK_MATCH, []() -> std::unique_ptr<MatchMode> {
    // GameplayTutorial lives until the main menu opens, but a developers' tool may come first. It ends the guided tour.
    if (GameplayTutorial::Instance() && GuidedTour::isFTUEPlaying())
        return std::make_unique<TutorialMode>();
    return std::make_unique<MatchMode>();
});
}
