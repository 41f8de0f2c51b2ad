/*
 * Registers the row's fields for reflection and turns an animation name into a clip name.
 */
#include "baker/match/TakeRow.h"

#include "engine/reflection/Reflect.h"

#include <cctype>

REFLECT(TakeRow)
{
    FIELD(clip);
    FIELD(does);
    FIELD(seconds);
    FIELD(reach);
    FIELD(covers);
    FIELD(hand);
}

std::string GetClipName(const std::string& animation)
{
    // The capital after the "k" is required: "kRunCatch" becomes "RunCatch", but "kick" stays
    // whole.
    const bool hasLetter =
        animation.size() > 1 && animation[0] == 'k' && std::isupper(static_cast<unsigned char>(animation[1]));
    return animation.substr(hasLetter ? 1 : 0);
}

std::string TakeRow::GetClipName() const
{
    return ::GetClipName(clip);
}
