#pragma once

#include "core/defines/PlayDefines.h"
#include "core/defines/PlayerDefines.h"
#include "match/ball/BallTypes.h"

#include <optional>
#include <string_view>
#include <vector>

// Two balls after each other that draw an edge: an in-swinger and then an out-swinger, or a stock spinner and then its variation.
enum class EdgeSetUp { None, Pace, Spin };

// Everything that differs between kinds of deliveries. Its speed, bounce and spin are in content/Data/GamePlay/Deliveries.json.
struct DeliveryKind
{
    // The skill above which each type of bowler knows the delivery.
    struct Skills
    {
        static constexpr int All = -1, None = 100;

        int fast    = None;
        int medium  = None;
        int offSpin = None;
        int legSpin = None;
    };

    // Where the ball goes after it has pitched.
    enum class OffPitch {
        AsReleased,
        CarriesOn,      // the way it moved in the air
        CarriesOnMore,  // the same, even if it hardly moved there
        TurnsBack,
        Straightens
    };

    // Which effect of the ball's age applies: see BallWear.h.
    enum class Wear { Swing, ReverseSwing, Spin };

    Defines::BowlingDeliveryType type = Defines::BowlingDeliveryType::kStraight;
    std::string_view             name;
    std::string_view             icon;           // for a ball that goes to the left
    int                          direction = 0;  // for a right-arm bowler, as he sees it: -1 left, 1 right, 0 neither
    BowlingStyle                 style     = BowlingStyle::Fast;
    Skills                       skills;

    bool                 isReversible = false;  // the bowler may send it to the other side
    bool                 isSpun       = false;  // the bowler's movement turns it off the pitch; otherwise it swings in the air
    std::optional<float> movement;              // from -1 to 1, whatever the bowler chooses
    float                pace = 1;              // compared with the bowler's other deliveries
    Wear                 wear = Wear::Spin;

    OffPitch offPitch = OffPitch::AsReleased;
    float    steepest = 10;  // how fast it can leave the pitch upwards, in metres per second

    EdgeSetUp prepares = EdgeSetUp::None;  // as the first of the two balls
    EdgeSetUp finishes = EdgeSetUp::None;  // as the second
};

const DeliveryKind& GetDeliveryKind(Defines::BowlingDeliveryType type);

// What the striker calls this delivery. Types are named for a right-arm bowler and a right-handed batsman. If one of them is
// left-handed, a kOutSwinger comes in. Cutters and spin are named after the bowler's hand, so they keep their names.
Defines::BowlingDeliveryType GetDeliveryForStriker(Defines::BowlingDeliveryType type, bool isLeftArm,
                                                   Defines::BatsmanHand striker);

// What a bowler with this skill can bowl, in the order in which the player is asked.
std::vector<Defines::BowlingDeliveryType> GetDeliveries(Defines::BowlerType type, int skill = 100);

// What a player is offered before he changes it, as the bowler sees it: below 0 is to the left.
float GetLeastMovement(Defines::BowlingDeliveryType type, bool isLeftArm);

// How much the ball moves if the bowler has chosen this movement, from -1 to 1.
float GetReleasedMovement(Defines::BowlingDeliveryType type, float chosen);
