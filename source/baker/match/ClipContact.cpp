/*
 * Checks where a clip really meets the ball against where a table wants it. ReadContact reads the
 * facts made from a clip, and FindContact compares them with the table's plan. A miss above
 * LargestMiss fails the build, but the measured values are returned all the same.
 */
#include "baker/match/ClipContact.h"

#include "baker/clips/ClipPlan.h"
#include "engine/reflection/Json.h"

#include <fmt/format.h>

namespace
{
constexpr float LargestMiss = 0.15f;  // in metres: the width of a bat or an open hand
}

std::optional<ClipContact> ReadContact(Baking& baking, const std::string& clip)
{
    const std::string file = clip + ".facts.json";
    // A clip that isn't made yet is no mistake, unlike one that exists but meets no ball, which
    // fails below.
    if (baking.FindMade(file).empty())
        return std::nullopt;

    ClipFacts facts;
    for (const TextProblem& problem : ReadJson(AsText(baking.ReadMade(file)), facts))
        baking.Fail(problem.text);
    if (facts.with != ContactKind::None)
        return ClipContact{ facts.contactSeconds, facts.contactPlace };
    baking.Fail(clip + " meets no ball. Say in the clip when it does, and with what: \"contact\".");
    return std::nullopt;
}

ClipContact FindContact(Baking& baking, const std::string& clip, const ClipContact& plan, Vector3 (*getPlace)(Vector3 inClip))
{
    const std::optional<ClipContact> contact = ReadContact(baking, clip);
    if (!contact)
        return plan;

    // The conversion comes first, because both plan.place and the result are in the table's
    // coordinates.
    const Vector3 place = getPlace ? getPlace(contact->place) : contact->place;
    if (const float miss = glm::distance(place, plan.place); miss > LargestMiss)
        baking.Fail(fmt::format("{} meets the ball at [{:.2f}, {:.2f}, {:.2f}], which is {:.2f} m from where its row wants it. "
                                "Correct the clip's pose there, or the row.",
                                clip, place.x, place.y, place.z, miss));
    return { contact->seconds, place };
}
