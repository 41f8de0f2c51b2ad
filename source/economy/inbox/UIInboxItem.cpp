#include "economy/inbox/UIInboxItem.h"

#include "economy/rewards/RewardList.h"
#include "economy/shop/BundlePurchase.h"
#include "engine/device/Machine.h"
#include "engine/reflection/Reflect.h"
#include "engine/ui/Icon.h"
#include "engine/ui/Text.h"
#include "engine/ui/Ui.h"
#include "ui/SceneParts.h"
#include "ui/framework/StateMachine.h"
#include "ui/popup/PopupBuilder.h"
#include "ui/widgets/UIGenericButton.h"
#include "user/bars/StoreEntry.h"
#include "user/home/ModeEntry.h"
#include "user/home/ModeGates.h"
#include "user/manager/GameManager.h"

REFLECT(UIInboxItem)
{
    FIELD(m_Sign);
    FIELD(m_NewMark);
    FIELD(m_Subject);
    FIELD(m_Body);
    FIELD(m_Rewards);
    FIELD(m_Action);
    FIELD(m_Delete);
    METHOD(OnAction);
    METHOD(OnDelete);
}

void UIInboxItem::Show(const InboxItem& message)
{
    m_Message        = message;
    const bool isNew = Inbox::GetIsNew(message);
    m_Sign.Get()->SetIcon(message.isRewardItem() ? "gift" : "mail");
    SetShown(m_NewMark, isNew);
    SetWords(m_Subject, message.heading);
    SetWords(m_Body, message.body);
    m_Rewards.Get()->Show(message.rewardList);
    SetShown(m_Delete, !message.isRewardItem());  // rewards can't be deleted by mistake

    UIGenericButton& action = *m_Action.Get();
    if (message.isRewardItem())
        action.SetUIButtonType("Claim", ButtonType::GREEN);
    else if (message.isNavigationItem())
        action.SetUIButtonType("Take me there", ButtonType::BLUE);
    else
        action.SetUIButtonType("Mark as read", ButtonType::LIGHTBLUE);
    action.GetGameObject().SetActive(isNew || message.isRewardItem() || message.isNavigationItem());
}

void UIInboxItem::OnAction()
{
    if (!m_Message.isRewardItem())
    {
        Inbox::Instance().MarkAsRead(m_Message);
        Show(m_Message);
        Ui::Get().focus.Begin();  // a read message has no more use for the button
        Navigate();
    }
    else if (Inbox::Instance().Claim(m_Message))
    {
        GetGameObject().SetActive(false);
        ShowReceivedGoods(m_Message.rewardList);
    }
}

void UIInboxItem::OnDelete()
{
    Inbox::Instance().Delete(m_Message);
    GetGameObject().SetActive(false);
    Ui::Get().focus.Begin();  // keys and gamepads go on with the next message
}

void UIInboxItem::Navigate() const
{
    const std::string& place = m_Message.inGameNavigationData;
    const std::string  card  = place.substr(0, place.find('/'));
    const std::string  tab   = place.substr(std::min(card.size() + 1, place.size()));
    if (m_Message.type == InboxMessageType::RedirectURL)
        Machine::Get().OpenAddress(m_Message.redirectURL);
    else if (const std::optional<StoreBundleType> shelf = FromText<StoreBundleType>(place))
        OpenStore(*this, *shelf);
    else if (const std::optional<ModeLock> lock = FindModeLock(card, GameManager::Instance()->GetUserProfile()))
        Orvel::UI::PopupBuilder::Reset().SetTitle("Alert").SetDescription(lock->refusal, true).SetButton("OK").Show();
    else if (const ModeEntry::Plan* mode = ModeEntry::Find(card))
    {
        Orvel::UI::StateMachine& menu = *GetGameObject().GetInParents<Orvel::UI::StateMachine>();
        tab.empty() || !mode->openTab ? mode->open(menu) : mode->openTab(menu, tab);
    }
}
