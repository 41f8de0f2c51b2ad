/*
 * Hands texts to the device's own toast. The timer in s_ToastInProgress does nothing when it ends;
 * it only marks by being alive that a further text has to be dropped.
 */
#include "ui/notices/ShowToast.h"

#include "engine/device/Machine.h"
#include "engine/time/Scheduler.h"
#include "engine/ui/Language.h"

namespace
{
constexpr float ToastSeconds = 3;

RoutineId s_ToastInProgress = RoutineId::None;
}

void ShowToast::ShowToastOnUiThread(const std::string& text)
{
    if (Scheduler::Get().GetIsAlive(s_ToastInProgress))
        return;
    Machine::Get().ShowToast(text);
    s_ToastInProgress = Scheduler::Get().AfterReal(ToastSeconds, [] {});
}

void ShowToast::ToAndroidClipBoard(const std::string& text)
{
    // Done first and without regard to the toast, so the text is copied even if the toast is
    // dropped.
    Machine::Get().SetClipboard(text);
    ShowToastOnUiThread(Language::Get().TranslateWords("Copied to clipboard") + " " + text);
}
