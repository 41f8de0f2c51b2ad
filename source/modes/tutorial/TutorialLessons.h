#pragma once

#include "core/defines/ItemAttributes.h"
#include "core/defines/PlayDefines.h"
#include "core/defines/PlayerDefines.h"

#include <algorithm>
#include <string>
#include <vector>

// The steps of the first match. The table of lessons uses these names.
enum class GameplayTutorialState {
    NONE,                   // no step: play continues
    INFORMATION,            // the coach explains
    SELECTMOVEMENT,         // step across
    SELECTDIRECTION,        // push the batting stick
    SELECTSHOTTYPE,         // choose push, stroke or loft
    SELECTPROSHOTTYPE,      // swipe
    SELECTSIDE,             // over or round the wicket
    SELECTPITCHGRID,        // move the marker to where the ball should pitch
    PRESSOKPITCHGRID,       // and confirm it
    SELECTBOWLINGDELIVERY,  // choose the delivery
    SELECTSWINGSPIN,        // swing or spin it
    PRESSOKSWINGSPIN,
    PRESSOKSPEED,  // stop the speed line
    SELECTRUN,
    SELECTDIVE,
    COMPLETED
};

struct TutorialData
{
    std::string                 tutorialName;
    std::string                 title;
    bool                        isBattingTutorial       = true;
    bool                        showInformationTutorial = true;  // the coach introduces the lesson
    std::string                 description;
    GameplayTutorialState       nextTutorialState         = GameplayTutorialState::NONE;  // the first step after the coach
    bool                        completeTutorialInstantly = false;  // the lesson is over after the coach's introduction
    std::vector<ItemAttributes> rewards;
};

enum class ButtonMovement { None, MoveLeft, MoveRight };

// A ball that the player faces.
struct TutorialGameplayBattingData
{
    Defines::BowlerType          bowlerType          = Defines::BowlerType::kFast;
    Defines::BowlingDeliveryType bowlingDeliveryType = Defines::BowlingDeliveryType::kStraight;
    int                          bowlingCellIndex    = 0;  // of PitchGrid
    float                        swingPercent        = 0;
    ButtonMovement               buttonMovement      = ButtonMovement::None;
    Defines::ShotType            shotType            = Defines::ShotType::Push;
    float                        projectionAngleY    = 180;  // of the shot: 0 past the keeper, 90 square on the leg side
    float                        force               = -1;   // metres a second off the bat; -1: as usual for such a shot
    int                          runsToTake          = 0;
    bool                         dive                = false;
};

// A ball that the player bowls.
struct TutorialGameplayBowlingData
{
    int                          cellIndex           = 0;  // of PitchGrid: the middle of the area where the ball should pitch
    bool                         isPerFectDelivery   = false;  // the marker moves exactly onto that cell
    Defines::BowlingDeliveryType bowlingDeliveryType = Defines::BowlingDeliveryType::kStraight;
    bool                         swipeLeft           = false;
};

struct TutorialGameplayInfoData
{
    GameplayTutorialState tutorialState = GameplayTutorialState::NONE;
    std::string           infoData;
    std::string           infoForKeys;  // the hint for keys and gamepads; empty: the same
    std::string           infoForPad;   // the hint for gamepads alone; empty: as for keys
};

struct TutorialLessons
{
    std::vector<TutorialData>                lessons;
    std::vector<TutorialGameplayBattingData> ballsFaced;
    std::vector<TutorialGameplayBowlingData> ballsBowled;
    std::vector<TutorialGameplayInfoData>    hints;
};

// The planned ball after so many. The last one is repeated.
template <class Ball>
const Ball& GetPlannedBall(const std::vector<Ball>& balls, int bowled)
{
    return balls[std::min(static_cast<std::size_t>(bowled), balls.size() - 1)];
}

// Reads content/Data/GamePlay/Tutorial.json. Empty, with a message in the log, if it can't be read.
TutorialLessons LoadTutorialLessons();
