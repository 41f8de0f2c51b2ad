/*
 * Registers ChallengeManager for reflection, without listing any fields.
 */
#include "modes/challenges/ChallengeManager.h"

#include "engine/reflection/Reflect.h"

REFLECT(ChallengeManager)
{}
