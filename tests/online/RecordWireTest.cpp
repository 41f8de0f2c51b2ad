/*
 * Sends decisions and outcomes of a ball through RecordWire and back, to check that reading
 * refuses values no match could produce. Packing accepts the bad decisions as well as the good
 * ones, so it is Unpack that has to tell them apart.
 */
#include "online/wire/RecordWire.h"

#include "match/ball/BallContact.h"
#include "match/bowling/BowlerController.h"
#include "match/fielding/ChasePlan.h"
#include "match/fielding/FieldingRecords.h"

#include <gtest/gtest.h>

TEST(RecordWire, TakesOnlyWhatAMatchCouldHaveDecided)
{
    struct Case
    {
        const char* what;
        std::any    decision;
        bool        isTaken;
    };
    // Most refused cases differ from a valid record in one value. Fielders count from zero, so
    // taker 10 is the last of eleven and 11 the first to be refused.
    const Case cases[] = {
        { "a ball", BowledBall{}, true },
        { "one of a kind that nobody bowls", BowledBall{ .ball = { .type = Defines::BowlingDeliveryType{ 9999 } } }, false },
        { "one that flies faster than time", BowledBall{ .timeScale = 4 }, false },
        { "a touch", BallContact{ .kind = BallContact::Kind::Pad }, true },
        { "one far outside of the ground", BallContact{ .place = { 0, 0, 1e9f } }, false },
        { "a fielder who runs for it", ChasePlan{ .taker = 10 }, true },
        { "a twelfth one", ChasePlan{ .taker = 11 }, false },
        { "one with a third hand", ChasePlan{ .taker = 1, .gathering = { .take = { .hand = HandType{ 77 } } } }, false },
        { "a throw", ThrowPlan{ ThrowType::kDirectThrowAtKeeperHands }, true },
        { "one at no stumps", ThrowPlan{ ThrowType{ 77 } }, false },
    };
    for (const Case& c : cases)
    {
        const auto message = RecordWire::Pack({ 1, c.decision });
        // Must stop the test here, since the next line reads the message.
        ASSERT_TRUE(message) << c.what;
        EXPECT_EQ(RecordWire::Unpack(message->data).has_value(), c.isTaken) << c.what;
    }
    const RecordWire::Outcome wicket{ { .outEvent = BattingStatus::kBowled }, {} },
        nothing{ { .outEvent = BattingStatus{ 99 } }, {} };
    EXPECT_TRUE(RecordWire::UnpackOutcome(RecordWire::PackOutcome(wicket)));
    EXPECT_FALSE(RecordWire::UnpackOutcome(RecordWire::PackOutcome(nothing)));
}
