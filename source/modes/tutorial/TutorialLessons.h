#pragma once

#include "core/defines/ItemAttributes.h"
#include "core/defines/PlayDefines.h"
#include "core/defines/PlayerDefines.h"

#include <algorithm>
#include <string>
#include <vector>

// What the first match asks the player to do. Named in the table of the lessons.
enum class GameplayTutorialState {
    NONE,                   // play goes on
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
    bool                        showInformationTutorial = true;  // the coach opens it
    std::string                 description;
    GameplayTutorialState       nextTutorialState         = GameplayTutorialState::NONE;  // after the coach
    bool                        completeTutorialInstantly = false;                        // once the coach is done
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
    float                        projectionAngleY    = 180;  // where he hits it: 0 past the keeper, 90 square on the leg side
    float                        force               = -1;   // metres a second off the bat; -1: as such a shot has it
    int                          runsToTake          = 0;
    bool                         dive                = false;
};

// A ball that the player bowls.
struct TutorialGameplayBowlingData
{
    int                          cellIndex           = 0;      // of PitchGrid: the middle of where the marker should go
    bool                         isPerFectDelivery   = false;  // the marker snaps onto that cell
    Defines::BowlingDeliveryType bowlingDeliveryType = Defines::BowlingDeliveryType::kStraight;
    bool                         swipeLeft           = false;
};

struct TutorialGameplayInfoData
{
    GameplayTutorialState tutorialState = GameplayTutorialState::NONE;
    std::string           infoData;
    std::string           infoForKeys;  // while keys or a gamepad are in use; empty: the same
};

struct TutorialLessons
{
    std::vector<TutorialData>                lessons;
    std::vector<TutorialGameplayBattingData> ballsFaced;
    std::vector<TutorialGameplayBowlingData> ballsBowled;
    std::vector<TutorialGameplayInfoData>    hints;
};

// The ball that follows so many. The last one is bowled again and again.
template <class Ball>
const Ball& GetPlannedBall(const std::vector<Ball>& balls, int bowled)
{
    return balls[std::min(static_cast<std::size_t>(bowled), balls.size() - 1)];
}

// content/Data/GamePlay/Tutorial.json. Empty, with a message in the log, if it can't be read.
TutorialLessons LoadTutorialLessons();
