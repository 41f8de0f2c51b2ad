/*
 * Turns changes of the window's focus into start and end records for the event pixel. While a
 * session runs, OnFrame saves its length in the preferences, and OnFocusChanged sets it back to 0.
 * A length above 0 when the focus is gained therefore belongs to a session whose end wasn't sent,
 * and is reported then.
 */
#include "telemetry/collector/PixelSession.h"

#include "core/logging/LoggerUtil.h"
#include "engine/app/Application.h"
#include "engine/files/Preferences.h"
#include "engine/reflection/Reflect.h"
#include "engine/time/Clock.h"
#include "telemetry/collector/EventPixel.h"

REFLECT(PixelSession)
{}

namespace
{
constexpr const char* LastLengthKey   = "LastSessionLength";
constexpr const char* SessionCountKey = "SessionCount";

void SendEnd(float seconds)
{
    ZeduZodir::SessionData session;
    session.eventType = "USER_SESSION_END";
    session.length    = seconds;
    ZeduZodir::Send(session);
}
}

int PixelSession::GetCount()
{
    return Preferences::Get().GetInt(SessionCountKey);
}

void PixelSession::OnCreate()
{
    Preferences::Get().SetInt(SessionCountKey, GetCount() + 1);
    Application::Get().onFocusChanged.Add(this, &PixelSession::OnFocusChanged);
    // The window may have the focus already, and then no change would announce it.
    if (Application::Get().GetHasFocus())
        OnFocusChanged(true);
}

// At the latest, a session ends when the game does, and its length was saved then.
void PixelSession::OnFocusChanged(bool hasFocus)
{
    LoggerUtil::Log(hasFocus ? "Start session" : "End session");
    const double now     = Clock::Get().GetRealSeconds();
    const int    unended = Preferences::Get().GetInt(LastLengthKey);
    // An end goes out before the new start: with 42 saved, gaining the focus sends
    // USER_SESSION_END with length 42, then USER_SESSION_START. Losing the focus without a running
    // session sends nothing.
    if (!hasFocus && m_IsRunning)
        SendEnd(static_cast<float>(now - m_StartedAt));
    else if (hasFocus && unended > 0)
        SendEnd(static_cast<float>(unended));
    if (hasFocus)
        ZeduZodir::Send(ZeduZodir::SessionData());
    Preferences::Get().SetInt(LastLengthKey, 0);
    m_IsRunning = hasFocus;
    m_StartedAt = now;
}

void PixelSession::OnFrame()
{
    // Cut to whole seconds, so that from 12.0 to 12.9 the value 12 is saved once and not in each
    // frame.
    const int seconds = static_cast<int>(Clock::Get().GetRealSeconds() - m_StartedAt);
    if (m_IsRunning && seconds != Preferences::Get().GetInt(LastLengthKey))
        Preferences::Get().SetInt(LastLengthKey, seconds);
}
