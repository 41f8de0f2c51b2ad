/*
 * Chooses the short texts that guide the bowling player through a delivery. GetBowlingPrompt picks
 * the task by the input's state and asks a helper to put the current value into words. Nothing is
 * stored, and the texts are literals, so the views stay valid after the call.
 */
#include "match/bowling/BowlingWords.h"

#include "data/tables/BowlingTables.h"
#include "data/tables/GameDataReader.h"
#include "match/bowling/DeliveryInput.h"
#include "match/bowling/PitchGrid.h"

#include <array>

namespace
{
std::string_view NameLength(Vector2 pitchPoint, bool isSpinner)
{
    // In the order of the length numbers, which start at 1.
    static constexpr std::array<std::string_view, 7> Names{ "Yorker",           "Full length", "Pitched up", "Good length",
                                                            "Back of a length", "Short",       "Bouncer" };
    const GameDataReader&                            tables = GameDataReader::Instance();
    const int                                        cell   = PitchGrid.GetCell(pitchPoint);
    for (const auto& length : isSpinner ? tables.m_BowlerGridsAndFields_Spin : tables.m_BowlerGridsAndFields_Fast)
        if (std::ranges::count(length.Grids, cell) > 0)
            return Names.at(static_cast<std::size_t>(length.length - 1));
    // The place is in no cell of a length, so the prompt shows no value.
    return {};
}

std::string_view NameMovement(const DeliveryInput& input)
{
    const float amount = std::abs(input.GetMovement()), most = input.GetAbility().mostMovement;
    // Movement starts at 1, so "Plenty" begins halfway between 1 and the most. With most at 3, 1.9
    // is "A little", 2 is "Plenty" and 3 is "Maximum".
    return amount >= most ? "Maximum" : amount >= (1 + most) / 2 ? "Plenty" : "A little";
}

std::string_view NameRelease(const SpeedLine& line, bool isSpinner)
{
    constexpr float FlatOut = 0.75f, Brisk = 0.5f, Steady = 0.25f;
    // The order matters: a no-ball must be named before its place on the bar could earn it praise
    // for pace.
    if (line.GetIsNoBall())
        return "Overstepped!";
    if (line.GetIsPerfect())
        return "Perfect release!";
    if (line.GetPlace() >= FlatOut)
        return isSpinner ? "Fired in!" : "Full pace!";
    if (line.GetPlace() >= Brisk)
        return "Good pace";
    return line.GetPlace() >= Steady ? "Steady pace" : isSpinner ? "Tossed up" : "Pace off";
}
}

BowlingPrompt GetBowlingPrompt(const DeliveryInput& input, bool isSpinner)
{
    switch (input.GetState())
    {
    case BowlerDeliveryState::kNone: return {};
    case BowlerDeliveryState::kAdjustPitchPointer:
        return { "Choose where to pitch it", NameLength(input.GetMarker().GetPlace(), isSpinner) };
    case BowlerDeliveryState::kSelectDeliveryType: return { "Choose your delivery" };
    case BowlerDeliveryState::kAdjustSwingOrSpin:
        if (input.GetMovement() == 0)
            return { "Nothing to adjust: press OK" };
        return { isSpinner ? "Set the spin" : "Set the movement", NameMovement(input) };
    case BowlerDeliveryState::kAdjustSpeedoMeter:
        return { input.GetSpeedLine().GetPerfectBand().width > 0 ? "Stop the line in the white band"
                                                                 : "Stop the line just below the red" };
    // The line has been stopped by now, so there is no task left and the release is judged.
    default: return { .value = NameRelease(input.GetSpeedLine(), isSpinner) };
    }
}
