#include "online/team/MatchEntry.h"

#include "economy/packs/CardPacks.h"
#include "engine/WhileAlive.h"
#include "engine/scenes/Component.h"
#include "online/hub/OnlineDoor.h"
#include "online/ranked/RankedTeams.h"
#include "online/team/DiscardPlayerManagement.h"
#include "online/tours/MultiplayerToursMenu.h"
#include "ui/popup/PopupBuilder.h"

void EnterMatch(const Component& screen, IUIStateMachine& menu, Defines::MatchType kind, std::function<void()> match)
{
    OnlineDoor::Instance().Enter(screen, [&menu, kind, match = std::move(match)] {
        if (!DiscardPlayerManagement::OpenIfFull(menu) && CheckEleven(kind))
            match();
    });
}

void OpenTours(Component& screen, IUIStateMachine& menu, RankedTeamType team)
{
    const auto open = WhileAlive(screen, [&menu, team] { MultiplayerToursMenu::Open(menu, false, team); });
    if (CardPacks::GetWaiting().size() < CardPacks::MostPacks)
        return open();
    Orvel::UI::PopupBuilder::Reset()
        .SetTitle("Gacha Slots Full")
        .SetDescription("You will not receive more packs as your Gacha slots are full ! Are you sure you want to continue ?")
        .SetButton("YES", open)
        .SetButton("NO")
        .Show();
}
