#pragma once

#include "core/defines/ManagerTypes.h"
#include "ui/framework/AbstractResuableUI.h"

#include <string>
#include <vector>

namespace Orvel::UI
{
// Tells the player which stadiums must be downloaded before he can continue, and does it if he agrees:
//
//     ResuableUIContainer::Show<DLCPopView>()->UpdateView(DLCPopView::popupType::Match, { stadium });
class DLCPopView : public AbstractAnimatableResuableUI
{
    REFLECTED(DLCPopView);

public:
    enum class popupType { MainMenu, Match, Tournament, Highlights };

    void UpdateView(popupType type, std::vector<StadiumTags> stadiums);

protected:
    void OnHide() override;
    void OnHardwareBackClick() override { Close(); }  // as "Not now" does

private:
    void onDownloadYes();

    Handle<Text>             description;
    std::vector<StadiumTags> stadiumTags;
};
}
