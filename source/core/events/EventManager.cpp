/*
 * Keeps one list of listeners per event in two separate maps, one for plain listeners and one for
 * those that take an argument. Starting to listen creates an event's entry, and triggering only
 * looks it up, in the map that fits the call. The same event triggered without an argument thus
 * never reaches listeners that expect one.
 */
#include "core/events/EventManager.h"

#include "core/logging/LoggerUtil.h"
#include "engine/Log.h"
#include "engine/reflection/Type.h"

#include <unordered_map>

namespace
{
std::unordered_map<GameEvents, EventManager::Plain>        s_Plain;
std::unordered_map<GameEvents, EventManager::WithArgument> s_WithArgument;
}

// Null only if nobody has listened to the event since the last Reset: removing the last listener
// leaves an empty list in the map.
EventManager::Plain* EventManager::FindPlain(GameEvents event)
{
    const auto found = s_Plain.find(event);
    return found != s_Plain.end() ? &found->second : nullptr;
}

EventManager::Plain& EventManager::GetPlain(GameEvents event)
{
    return s_Plain[event];
}

EventManager::WithArgument& EventManager::GetWithArgument(GameEvents event)
{
    return s_WithArgument[event];
}

void EventManager::TriggerEvent(GameEvents event)
{
    // Only for developers: players see no fault in it, as online play alone listens to some of a match's events.
    Plain* listeners = FindPlain(event);
    if (!listeners)
        return LoggerUtil::Log("Event " + ToText(event) + " has no listeners, but is being triggered.");

    listeners->Call();
    LoggerUtil::Log("Triggered event " + ToText(event));
}

void EventManager::TriggerEvent(GameEvents event, const std::any& argument)
{
    const auto found = s_WithArgument.find(event);
    if (found == s_WithArgument.end())
        return;

    // References into an unordered_map survive its growth, so this list stays in place even if a
    // listener adds an entry for another event meanwhile.
    found->second.Call(argument);
    LoggerUtil::Log("Triggered event " + ToText(event));
}

void EventManager::Reset()
{
    s_Plain.clear();
    s_WithArgument.clear();
}
