/*
 * Presents a new level in two steps: first the old and the new level, then the rewards, if there
 * are any. ShowIfDue takes the pending news and keeps it together with the way back. The continue
 * button moves from the levels to the rewards and closes the view once m_WasRewardOpened is true;
 * after that either the pack's cards are opened or the caller's callback runs.
 */
#include "online/team/RankedPlayerLevelUp.h"

#include "core/sound/SoundManager.h"
#include "engine/WhileAlive.h"
#include "engine/reflection/Reflect.h"
#include "engine/scenes/GameObject.h"
#include "engine/ui/Text.h"
#include "online/ranked/RankedCard.h"
#include "online/shops/GeneratedCardsView.h"
#include "online/team/RankBadgePanel.h"
#include "online/team/RankedLevelUpItemWidget.h"
#include "ui/SceneParts.h"
#include "ui/framework/ResuableUIContainer.h"

REFLECT(RankedPlayerLevelUp)
{
    Base<AbstractAnimatableResuableUI>();
    FIELD(m_LevelView);
    FIELD(m_Previous);
    FIELD(m_Current);
    FIELD(m_LevelName);
    FIELD(m_ItemsView);
    FIELD(m_Items);
    FIELD(m_ShowItemsBtn);
    METHOD(ShowItemsView);
    METHOD(OnClickContinueBtn);
}

bool RankedPlayerLevelUp::ShowIfDue(IUIStateMachine& menu, std::function<void()> onClosed)
{
    // Without news the callback is dropped uncalled, so a caller that gets false must go on by
    // itself.
    std::optional<RankedLevelUp> news = TakeRankedLevelUp();
    if (!news)
        return false;
    RankedPlayerLevelUp& view = *ResuableUIContainer::Show<RankedPlayerLevelUp>();
    view.m_News               = std::move(*news);
    view.m_OnClosed           = std::move(onClosed);
    view.m_Menu               = &menu;
    view.ShowLevelView();
    return true;
}

void RankedPlayerLevelUp::ShowLevelView()
{
    SetShown(m_LevelView, true);
    SetShown(m_ItemsView, false);
    // An empty gift counts as opened already, so the first press on continue closes the view.
    m_WasRewardOpened = m_News.gift.GetIsEmpty();
    SetShown(m_ShowItemsBtn, !m_WasRewardOpened);
    // A delayed call left from earlier news would mark these rewards as seen too soon.
    CancelCalls(&RankedPlayerLevelUp::OnRewardOpened);
    m_Previous.Get()->Initialize(m_News.previous->Rank, m_News.previous->Level);
    m_Current.Get()->Initialize(m_News.current->Rank, m_News.current->Level);
    SetWords(m_LevelName, GetLevelName(*m_News.current));
    SoundManager::Instance().PlayEventSound(SoundEventID::SFX_Star);
}

void RankedPlayerLevelUp::ShowItemsView()
{
    constexpr float SecondsToSee = 1;  // before a second press can close it

    SetShown(m_LevelView, false);
    SetShown(m_ItemsView, true);
    SetShown(m_ShowItemsBtn, false);
    CallLater(&RankedPlayerLevelUp::OnRewardOpened, SecondsToSee);

    const RankedLevelGift& gift   = m_News.gift;
    const bool             isPack = !gift.cards.empty();
    // A pack has one place reserved. With four items and a pack, the other rewards share three;
    // logos come first, then bats, then jerseys, and what doesn't fit isn't shown.
    const std::size_t      places = m_Items.size() - (isPack ? 1 : 0);
    std::size_t            used   = 0;
    const auto             next = [&]() -> RankedLevelUpItemWidget* { return used < places ? m_Items[used++].Get() : nullptr; };
    for (const int logo : gift.logos)
        if (RankedLevelUpItemWidget* item = next())
            item->ShowLogo(logo);
    for (const int bat : gift.bats)
        if (RankedLevelUpItemWidget* item = next())
            item->ShowBat(bat);
    for (const int jersey : gift.jerseys)
        if (RankedLevelUpItemWidget* item = next())
            item->ShowJersey(jersey);
    if (isPack)
        m_Items[used++].Get()->ShowPack(gift.pack);
    for (std::size_t i = 0; i < m_Items.size(); ++i)
        m_Items[i].Get()->GetGameObject().SetActive(i < used);
}

void RankedPlayerLevelUp::OnClickContinueBtn()
{
    // On the levels a press opens the rewards. On the rewards it does nothing until their second
    // has passed.
    if (!m_WasRewardOpened)
        return m_ItemsView.Get()->GetIsActive() ? void() : ShowItemsView();
    ForgetRankedLevelUp(m_News);
    Close();
    // The member is emptied before the callback runs, so that a callback which shows this view
    // again can store a new one.
    const std::function<void()> onClosed = std::exchange(m_OnClosed, {});
    IUIStateMachine* const      menu     = m_Menu.Get();
    // Cards come first: when they are opened, the callback isn't called.
    if (const RankedCards cards = m_News.GetCards(); menu && !cards.empty())
        GeneratedCardsView::Open(*menu, cards, GetPackName(m_News.gift.pack));
    else if (onClosed)
        onClosed();
}
