/*
 * Shows one help tab at a time and keeps the bottom bar in step with it. A choice in the bar
 * arrives through onTabChosen and is converted to a tab; OnClickButton shows that tab and reports
 * it back to the bar.
 */
#include "frontend/help/HelpView.h"

#include "core/settings/Release.h"
#include "engine/reflection/Reflect.h"
#include "engine/scenes/GameObject.h"
#include "ui/SceneParts.h"
#include "ui/framework/StateMachine.h"
#include "user/bars/StoreEntry.h"
#include "user/bars/UiHomeBottomBar.h"

REFLECT(Orvel::UI::HelpView)
{
    Base<Orvel::UI::AnimatableState>();
    FIELD(m_Tabs);
    FIELD(m_BottomBar);
    FIELD(m_Videos);
    METHOD(OnVideos);
}

namespace Orvel::UI
{
namespace
{
constexpr const char* VideosScreen = "VideoTutorialView";

// The tabs must stand in the bar's enum in the same order, from swipe on. OnInitialize subtracts
// the same offset.
Defines::BottomTextSequence GetBarTab(HelpView::HelpViewTab tab)
{
    return static_cast<Defines::BottomTextSequence>(static_cast<int>(Defines::BottomTextSequence::swipe) +
                                                    static_cast<int>(tab));
}
}

void HelpView::OnInitialize()
{
    m_BottomBar.Get()->onTabChosen.Add(*this, [this](Defines::BottomTextSequence chosen) {
        OnClickButton(
            static_cast<HelpViewTab>(static_cast<int>(chosen) - static_cast<int>(Defines::BottomTextSequence::swipe)));
    });
}

void HelpView::OnShow()
{
    OnClickButton(HelpViewTab::Swipe);
    const bool hasVideos =
        std::ranges::any_of(Release::Load().lessonVideos, [](const std::string& link) { return !link.empty(); });
    // The button needs both a link that isn't empty and a state machine above that has the video
    // screen.
    SetShown(m_Videos, hasVideos && GetGameObject().GetInParents<StateMachine>()->GetHasScreen(VideosScreen));
}

void HelpView::OnClickButton(HelpViewTab tab)
{
    // A bar entry before swipe gives a negative tab, which becomes huge in this cast and is turned
    // down too.
    if (static_cast<std::size_t>(tab) >= m_Tabs.size())
        return;
    for (std::size_t i = 0; i < m_Tabs.size(); ++i)
        SetShown(m_Tabs[i], i == static_cast<std::size_t>(tab));
    m_BottomBar.Get()->OnBottomClick(GetBarTab(tab));
}

void HelpView::OnVideos()
{
    OpenScreen(*this, VideosScreen);
}
}
