/*
 * Creates the single, shared set of match events on first use.
 */
#include "match/gameplay/MatchEvents.h"

MatchEvents& MatchEvents::Get()
{
    static MatchEvents events;
    return events;
}
