/*
 * Asks the player whether to download the stadiums that an action needs. UpdateView stores the
 * list and writes the question; the answer "yes" downloads the stored list, so UpdateView has to
 * come first. Hiding the view raises an event for the rest of the game.
 */
#include "data/content/DLCPopView.h"

#include "core/events/EventManager.h"
#include "data/content/DLCFileManager.h"
#include "engine/net/Network.h"
#include "engine/reflection/Reflect.h"
#include "engine/ui/Text.h"
#include "match/manager/GameManager.h"

#include <fmt/format.h>

REFLECT(Orvel::UI::DLCPopView)
{
    Base<AbstractAnimatableResuableUI>();
    FIELD(description);
    METHOD(onDownloadYes);
}

namespace Orvel::UI
{
namespace
{
const char* GetReason(DLCPopView::popupType type)
{
    switch (type)
    {
    case DLCPopView::popupType::MainMenu:
    case DLCPopView::popupType::Tournament: return "to play this tournament";
    case DLCPopView::popupType::Match: return "to play this match";
    case DLCPopView::popupType::Highlights: return "to play highlights";
    }
    return "";
}
}

void DLCPopView::UpdateView(popupType type, std::vector<StadiumTags> stadiums)
{
    // Kept until the player answers, because onDownloadYes gets no arguments.
    stadiumTags = std::move(stadiums);
    std::string names;
    // Without a GameManager the names stay empty, but the question is still shown.
    if (const GameManager* game = GameManager::Instance())
        for (const StadiumTags stadium : stadiumTags)
            names += (names.empty() ? "" : ", ") + game->getStadiumName(stadium);
    // For two stadiums A and B before a match: "You need to download A, B stadiums", then "to play
    // this match." on the next line.
    if (Text* text = description.Get())
        text->SetText(fmt::format("You need to download {} stadium{}\n{}.\nWould you like to download it now?", names,
                                  stadiumTags.size() < 2 ? "" : "s", GetReason(type)));
}

void DLCPopView::OnHide()
{
    AbstractAnimatableResuableUI::OnHide();
    EventManager::TriggerEvent(GameEvents::ON_DLC_POPUP_HIDE);
}

void DLCPopView::onDownloadYes()
{
    if (Network::Get().GetReachability() == Reachability::None)
    {
        if (const GameManager* game = GameManager::Instance())
            game->showToastWithLongLength("Please check your internet connection and try again.");
        // Returns before Close, so the question stays open and the player can try again once
        // connected.
        return;
    }
    Close();
    DLCFileManager::Instance().DownloadStadiums(stadiumTags);
}
}
