/*
 * Creates the one shared set of events on first use.
 */
#include "presentation/cutscenes/CutSceneEvents.h"

CutSceneEvents& CutSceneEvents::Get()
{
    static CutSceneEvents events;
    return events;
}
