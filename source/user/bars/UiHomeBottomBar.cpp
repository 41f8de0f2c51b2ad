/*
 * Builds a row of tabs for one screen from a fixed table and reports which one the player chooses.
 * The tabs are cloned once from a sample, and each clone's listener passes its id on to
 * onTabChosen. Changes made by code go through OnBottomClick(), which holds that report back with
 * a flag, while the shoulder buttons press a tab like the player does.
 */
#include "user/bars/UiHomeBottomBar.h"

#include "engine/input/Input.h"
#include "engine/input/Keys.h"
#include "engine/reflection/Reflect.h"
#include "engine/scenes/GameObject.h"
#include "engine/ui/Text.h"
#include "engine/ui/Toggle.h"
#include "engine/ui/Ui.h"

REFLECT(UiHomeBottomBar)
{
    FIELD(m_Set);
    FIELD(m_SampleTab);
}

namespace
{
using BarSet = Defines::BottombarSet;
using BarTab = Defines::BottomTextSequence;

struct BarButton
{
    BarSet           set;
    BarTab           tab;
    std::string_view label;
};
// One row for each tab, grouped by set. MakeTabs() clones in this order, so moving a row within
// its set changes the order of the buttons.
constexpr BarButton BarButtons[] = {
    { BarSet::Generic, BarTab::eHome, "Home" },
    { BarSet::Generic, BarTab::eLegendaryMode, "Legend's road" },
    { BarSet::Generic, BarTab::ePractice, "Nets" },
    { BarSet::Generic, BarTab::support, "Support" },

    { BarSet::Store, BarTab::eCoins, "Coins" },
    { BarSet::Store, BarTab::eGems, "Gems" },
    { BarSet::Store, BarTab::eEnergy, "Energy" },
    { BarSet::Store, BarTab::eTickets, "Tickets" },
    { BarSet::Store, BarTab::eFreePreizes, "Free" },
    { BarSet::Store, BarTab::ePacks, "Packs" },
    { BarSet::Store, BarTab::eDailyDeals, "Deals" },
    { BarSet::Store, BarTab::eOfferBtn, "Offers" },
    { BarSet::Store, BarTab::buffs, "Buffs" },
    { BarSet::Store, BarTab::KitItems, "Gear" },

    { BarSet::Tournament, BarTab::eWhatsHot, "What's hot" },
    { BarSet::Tournament, BarTab::eUnlocked, "Unlocked" },
    { BarSet::Tournament, BarTab::eInternational, "International" },
    { BarSet::Tournament, BarTab::eDomestic, "Domestic" },
    { BarSet::Tournament, BarTab::eTrophyCollection, "Trophies" },

    { BarSet::PlayerProfile, BarTab::eInfo, "Profile" },
    { BarSet::PlayerProfile, BarTab::eLevelUpRewards, "Level rewards" },

    { BarSet::multiplayer, BarTab::_1vs1, "1 v 1" },
    { BarSet::multiplayer, BarTab::multiplayerTournament, "Tournaments" },
    { BarSet::multiplayer, BarTab::jerseys, "Jerseys" },
    { BarSet::multiplayer, BarTab::leaerboards, "Leagues" },

    { BarSet::HelpView, BarTab::swipe, "Swipe" },
    { BarSet::HelpView, BarTab::batting, "Batting" },
    { BarSet::HelpView, BarTab::bowling, "Bowling" },
    { BarSet::HelpView, BarTab::fielding, "Fielding" },
};
}

void UiHomeBottomBar::MakeTabs()
{
    // OnEnable() and FindTab() both come here, again and again. Without this check each call would
    // add the whole row once more.
    if (!m_Tabs.empty())
        return;
    for (const BarButton& button : BarButtons)
    {
        if (button.set != m_Set)
            continue;
        GameObject& object = m_SampleTab.Get()->Clone(&GetGameObject());
        object.SetName(ToText(button.tab));
        object.GetBelow<Text>(true)->SetText(button.label);
        object.SetActive(true);

        Toggle* toggle = object.Get<Toggle>();
        // The tab is captured by value, because the listener outlives this loop. A toggle that
        // goes off also calls it, and only the one that goes on is a choice.
        toggle->onChanged.Add(*this, [this, tab = button.tab](bool isOn) {
            if (isOn && !m_IsSetByCode)
                onTabChosen.Call(tab);
        });
        m_Tabs.push_back({ button.tab, toggle });
    }
}

Toggle* UiHomeBottomBar::FindTab(BarTab tab)
{
    MakeTabs();  // a screen may call this before the bar was active
    const auto found = std::ranges::find(m_Tabs, tab, &Tab::id);
    return found == m_Tabs.end() ? nullptr : found->toggle.Get();
}

void UiHomeBottomBar::OnBottomClick(BarTab tab)
{
    Toggle* const toggle = FindTab(tab);
    if (!toggle)
        return;
    // The flag is up just for this call, so that the listener from MakeTabs() stays quiet.
    // Otherwise a screen that marks its own tab would be told that the player had chosen it.
    m_IsSetByCode = true;
    toggle->SetIsOn(true);
    m_IsSetByCode = false;

    // After a tab of another screen's bar, keys go on from the same tab here.
    const Control* focused = Ui::Get().focus.Get();
    if (focused && focused->GetGameObject().GetInParents<UiHomeBottomBar>())
        Ui::Get().focus.Set(toggle);
}

void UiHomeBottomBar::EnableDisableButton(BarTab tab, bool isShown)
{
    if (Toggle* toggle = FindTab(tab))
        toggle->GetGameObject().SetActive(isShown);
}

void UiHomeBottomBar::OnFrame()
{
    const Input& input = Input::Get();
    // Right alone gives 1, left alone gives -1, and both in the same frame cancel out to 0.
    const int    step  = int{ input.GetWentDown(PadButton::RightShoulder) } - int{ input.GetWentDown(PadButton::LeftShoulder) };
    if (step == 0)
        return;

    const std::vector<Toggle*> shown = GetGameObject().GetAllBelow<Toggle>();
    const auto                 own   = std::ranges::find_if(shown, &Toggle::GetIsOn);
    // With four toggles and the third one on, a step of 1 leads to index 3. From there another
    // step gives 4, which is out of range, so the row doesn't wrap around. If none is on, the
    // check for the end stops it before anything is read.
    const auto                 next  = own - shown.begin() + step;
    if (own == shown.end() || next < 0 || next >= std::ssize(shown))
        return;

    // Press() is used with m_IsSetByCode down, so the change counts as the player's own choice.
    if (Toggle& toggle = *shown[static_cast<std::size_t>(next)]; toggle.GetIsInSight())
        toggle.Press();
}
