/*
 * Ties the names in the table of lessons to the structs that hold them, and loads that table for
 * the first match. A field or step that is renamed here must be renamed in the table too.
 */
#include "modes/tutorial/TutorialLessons.h"

#include "data/tables/EncryptedTable.h"
#include "engine/Log.h"
#include "engine/reflection/Reflect.h"

REFLECT_ENUM(GameplayTutorialState, NONE, INFORMATION, SELECTMOVEMENT, SELECTDIRECTION, SELECTSHOTTYPE, SELECTPROSHOTTYPE,
             SELECTSIDE, SELECTPITCHGRID, PRESSOKPITCHGRID, SELECTBOWLINGDELIVERY, SELECTSWINGSPIN, PRESSOKSWINGSPIN,
             PRESSOKSPEED, SELECTRUN, SELECTDIVE, COMPLETED)
REFLECT_ENUM(ButtonMovement, None, MoveLeft, MoveRight)

REFLECT(TutorialData)
{
    FIELD(tutorialName);
    FIELD(title);
    FIELD(isBattingTutorial);
    FIELD(showInformationTutorial);
    FIELD(description);
    FIELD(nextTutorialState);
    FIELD(completeTutorialInstantly);
    FIELD(rewards);
}

REFLECT(TutorialGameplayBattingData)
{
    FIELD(bowlerType);
    FIELD(bowlingDeliveryType);
    FIELD(bowlingCellIndex);
    FIELD(swingPercent);
    FIELD(buttonMovement);
    FIELD(shotType);
    FIELD(projectionAngleY);
    FIELD(force);
    FIELD(runsToTake);
    FIELD(dive);
}

REFLECT(TutorialGameplayBowlingData)
{
    FIELD(cellIndex);
    FIELD(isPerFectDelivery);
    FIELD(bowlingDeliveryType);
    FIELD(swipeLeft);
}

REFLECT(TutorialGameplayInfoData)
{
    FIELD(tutorialState);
    FIELD(infoData);
    FIELD(infoForKeys);
    FIELD(infoForPad);
}

REFLECT(TutorialLessons)
{
    FIELD(lessons);
    FIELD(ballsFaced);
    FIELD(ballsBowled);
    FIELD(hints);
}

TutorialLessons LoadTutorialLessons()
{
    TutorialLessons lessons;
    // GetPlannedBall takes the size of a list minus one, which wraps round for an empty list, so
    // both lists of balls need at least one entry. Hints aren't required: a step without one just
    // shows none.
    if (!LoadTable("Data/GamePlay/Tutorial", lessons) || lessons.lessons.empty() || lessons.ballsFaced.empty() ||
        lessons.ballsBowled.empty())
    {
        Log::Error("There are no lessons for the first match: it is left out.");
        // Returns a fresh object, so that a table that was only partly filled isn't passed on.
        return {};
    }
    return lessons;
}
