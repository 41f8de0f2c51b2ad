/*
 * Collects the plans that ModeEntry objects register from other .cpp files, and finds them by card
 * name.
 */
#include "user/home/ModeEntry.h"

#include "engine/WhileAlive.h"
#include "ui/framework/StateMachine.h"
#include "ui/popup/PopupBuilder.h"
#include "user/bars/StoreEntry.h"

namespace
{
// The list is created on first use, because the order in which globals of different .cpp files are
// initialized isn't fixed.
std::vector<ModeEntry::Plan>& GetRegisteredModes()
{
    static std::vector<ModeEntry::Plan> modes;
    return modes;
}
}

ModeEntry::ModeEntry(Plan plan)
{
    GetRegisteredModes().push_back(std::move(plan));
}

const std::vector<ModeEntry::Plan>& ModeEntry::GetAll()
{
    return GetRegisteredModes();
}

// If two plans name the same card, the first registered wins. The pointer leads into the vector,
// so a later registration may invalidate it.
const ModeEntry::Plan* ModeEntry::Find(std::string_view card)
{
    const auto found = std::ranges::find(GetAll(), card, &Plan::card);
    return found == GetAll().end() ? nullptr : &*found;
}

void AskToSignIn(Orvel::UI::StateMachine& menu, std::string_view why)
{
    Orvel::UI::PopupBuilder::Reset()
        .SetTitle("SIGN-IN ERROR")
        .SetDescription(std::string(why))
        .SetButton("OK")
        .SetButton("Sign in", WhileAlive(menu, [&menu] { OpenScreen(menu, "UIPlayerProfileView"); }))
        .Show();
}
