#pragma once

#include "engine/Handle.h"
#include "ui/framework/AnimatableState.h"
#include "user/bars/StoreEntry.h"

class GameObject;
class ScrollView;
class StoreShelf;
class Text;
class UiHomeBottomBar;

// The screen of the store. The tabs of the bottom bar choose a shelf.
class UIStorePanelView : public Orvel::UI::AnimatableState, public IStoreScreen
{
    REFLECTED(UIStorePanelView);

public:
    void EnableStoreTab(StoreBundleType tab) override;  // a shelf without a tab is ignored

protected:
    void OnInitialize() override;
    void OnShow() override;
    void OnUpdate() override;
    void OnRevealAnimationFinish() override { FocusFirstOffer(); }

private:
    void ShowTab();
    void FocusFirstOffer();
    void ShowDailyReward();
    void ShowMyPacks();

    Handle<UiHomeBottomBar> m_BottomBar;
    Handle<ScrollView>      m_Window;
    Handle<StoreShelf>      m_Shelf;
    Handle<Text>            m_ShelfNote;
    Handle<Text>            m_TimerText;
    Handle<GameObject>      m_DailyRewardButton;
    Handle<GameObject>      m_MyPacksButton;

    StoreBundleType m_Tab = StoreBundleType::Coins;
};
