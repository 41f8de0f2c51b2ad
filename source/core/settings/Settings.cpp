/*
 * Reads and writes the player's choices as numbers in the preferences. Nothing is cached: the
 * getters look the number up at each call and fall back to a default, and the setters go through
 * Write, which also tells the listeners. Switches take their key, number and default from one
 * table, while the choices between several values share ReadChoice.
 */
#include "core/settings/Settings.h"

#include "core/defines/Constants.h"
#include "engine/files/Preferences.h"

namespace Settings
{
namespace
{
// Keys and numbers are stored on players' devices: never change either.
constexpr std::string_view ControlsKey     = "GameControlls";
constexpr std::string_view ControlsSeenKey = "EnteredControlSetting";
constexpr std::string_view LanguageKey     = "CommentaryLanguage";
constexpr std::string_view BowlingCamKey   = "BowlingCam";

struct StoredSwitch
{
    std::string_view key;
    // Either 0 or 1, and it differs by key: sound is on at 0, the green bar at 1.
    int              valueForOn;
    bool             isOnByDefault;
};
// Indexed by Switch, so the rows must keep the order of the enum. The assertion below compares
// only the number of rows, not their order.
constexpr StoredSwitch StoredSwitches[] = {
    { "PlaySound", 0, true },   { "PlayMusic", 0, true },   { "PlayCommentary", 0, true },
    { "TimingMeter", 0, true }, { "PitchCursor", 0, true }, { "BallTrail", 0, true },
    { "BowlType_", 0, true },   { "GreenBar", 1, false },   { Defines::kTutorialPrefsKey, 1, true },
    { "Vibration", 0, true },
};
static_assert(std::size(StoredSwitches) == static_cast<std::size_t>(Switch::Count));

// Unknown numbers count as the default.
template <class Choice>
Choice ReadChoice(std::string_view key, Choice last, Choice byDefault)
{
    // -1 stands for a missing key, because 0 is a valid choice. With `last` at 3, a stored 7 gives
    // the default as well.
    const int value = Preferences::Get().GetInt(key, -1);
    return value >= 0 && value <= static_cast<int>(last) ? static_cast<Choice>(value) : byDefault;
}

template <class Value>
void Write(std::string_view key, Value value)
{
    // Stored before the call, so that listeners which read the setting get the new value.
    Preferences::Get().SetInt(key, static_cast<int>(value));
    onChanged.Call();
}
}

bool GetIsOn(Switch setting)
{
    const StoredSwitch& stored = StoredSwitches[static_cast<std::size_t>(setting)];
    // A missing key must be told apart from a stored 0, which means on for some switches and off
    // for others.
    return Preferences::Get().GetHas(stored.key) ? Preferences::Get().GetInt(stored.key) == stored.valueForOn
                                                 : stored.isOnByDefault;
}

void SetIsOn(Switch setting, bool isOn)
{
    const StoredSwitch& stored = StoredSwitches[static_cast<std::size_t>(setting)];
    // Off is the other one of 0 and 1: sound is stored as 1, the green bar as 0.
    Write(stored.key, isOn ? stored.valueForOn : 1 - stored.valueForOn);
}

ControlScheme GetControlScheme()
{
    // The first ClassicSwipe is the highest valid number, the second the default. A scheme added
    // to the end of the enum must replace the first.
    return ReadChoice(ControlsKey, ControlScheme::ClassicSwipe, ControlScheme::ClassicSwipe);
}

void SetControlScheme(ControlScheme scheme)
{
    Write(ControlsKey, scheme);
}

bool GetHasUnseenControls()
{
    // Reads the raw number, as GetControlScheme would turn a missing key into ClassicSwipe. 0 is
    // the joystick, which needs no mark.
    return Preferences::Get().GetInt(ControlsSeenKey) == 0 && Preferences::Get().GetInt(ControlsKey) != 0;
}

void MarkControlsAsSeen()
{
    Write(ControlsSeenKey, 1);
}

CommentaryLanguage GetCommentaryLanguage()
{
    return ReadChoice(LanguageKey, CommentaryLanguage::Hindi, CommentaryLanguage::English);
}

void SetCommentaryLanguage(CommentaryLanguage language)
{
    Write(LanguageKey, language);
}

BowlingCam GetBowlingCam()
{
    return ReadChoice(BowlingCamKey, BowlingCam::Nets, BowlingCam::Normal);
}

void SetBowlingCam(BowlingCam camera)
{
    Write(BowlingCamKey, camera);
}

QualityLevel GetChosenQuality()
{
    return ReadChoice(Defines::kGameQualityUserPrefsKey, QualityLevel::Ultra, QualityLevel::None);
}

void SetChosenQuality(QualityLevel level)
{
    Write(Defines::kGameQualityUserPrefsKey, level);
}
}
