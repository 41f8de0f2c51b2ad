/*
 * Asks the player whether to download stadiums, and passes them to DLCFileManager if he agrees.
 * UpdateView stores the list and writes the text; onDownloadYes reads the stored list later, so
 * UpdateView has to come first. OnHide announces by an event that the popup is gone, without
 * telling what he chose.
 */
#include "user/downloads/DLCPopView.h"

#include "core/events/EventManager.h"
#include "core/logging/LoggerUtil.h"
#include "core/util/Terms.h"
#include "engine/reflection/Reflect.h"
#include "engine/ui/Language.h"
#include "engine/ui/Text.h"
#include "user/downloads/DLCFileManager.h"
#include "user/manager/GameManager.h"
#include "user/profile/InternetStatus.h"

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
// The stadiums, an s if there are several, and the reason
constexpr const char* Question = "You need to download {0} stadium{1}\n{2}\nWould you like to download it now ?";
constexpr const char* Offer    = "{0} stadium{1}\nWould you like to download it now ?";  // without a match that needs it

const char* GetReason(DLCPopView::popupType type)
{
    switch (type)
    {
    case DLCPopView::popupType::MainMenu: return "";
    case DLCPopView::popupType::Tournament: return "to play this tournament";
    case DLCPopView::popupType::Match: return "to play this match";
    case DLCPopView::popupType::Highlights: return "to play highlights";
    }
    // Reached only by a value outside the enum, since each popupType has its case above.
    return "";
}
}

void DLCPopView::UpdateView(popupType type, std::vector<StadiumTags> stadiums)
{
    stadiumTags = std::move(stadiums);
    std::string names;
    if (const GameManager* game = GameManager::Instance())
        for (const StadiumTags stadium : stadiumTags)
            names += (names.empty() ? "" : ", ") + Language::Get().TranslateWords(game->getStadiumName(stadium));
    // For two stadiums and Match, {0} is both names with a comma between them, {1} is "s" and {2}
    // is "to play this match". Offer has no {2}, so the reason goes unused there.
    if (Text* text = description.Get())
        text->SetText(WithNames(type == popupType::MainMenu ? Offer : Question,
                                { names, stadiumTags.size() < 2 ? "" : "s", Language::Get().TranslateWords(GetReason(type)) }));
}

void DLCPopView::OnHide()
{
    AbstractAnimatableResuableUI::OnHide();
    EventManager::TriggerEvent(GameEvents::ON_DLC_POPUP_HIDE);
}

void DLCPopView::onDownloadYes()
{
    // Without a connection the popup stays open, and the player can try again.
    if (!isInternetConnectionAvailable(true))
        return;
    Close();
    // The vector is passed by value, so the download has its own copy and doesn't need this popup,
    // which is already closing.
    DLCFileManager::Instance().DownloadStadiums(stadiumTags, [] { LoggerUtil::Log("Dependendent Stadiums downloaded"); });
}
}
