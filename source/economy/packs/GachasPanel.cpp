#include "economy/packs/GachasPanel.h"

#include "core/defines/AdPlacement.h"
#include "core/timers/TimerManager.h"
#include "economy/shop/BundlePurchase.h"
#include "economy/store/PurchaseManager.h"
#include "engine/reflection/Reflect.h"
#include "engine/resources/Resources.h"
#include "engine/scenes/GameObject.h"
#include "engine/time/Clock.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "telemetry/AnalyticsEvent.h"
#include "telemetry/ads/VYIronSourceManager.h"
#include "ui/framework/ResuableUIContainer.h"
#include "ui/widgets/UIGenericButton.h"
#include "user/manager/GameManager.h"

#include <fmt/format.h>

REFLECT(GachasPanel)
{
    Base<AbstractAnimatableResuableUI>();
    FIELD(m_Slots);
    METHOD(OnWait);
    METHOD(OnOpen);
}

void GachasPanel::Open(std::function<void()> onClosed)
{
    ResuableUIContainer::Show<GachasPanel>()->m_OnClosed = std::move(onClosed);
}

void GachasPanel::OnHide()
{
    if (const auto onClosed = std::exchange(m_OnClosed, {}))
        onClosed();
}

void GachasPanel::OnShow()
{
    m_Packs.emplace();
    CheckGacha();
}

void GachasPanel::OnFrame()
{
    m_SecondsToRefresh -= Clock::Get().GetUnscaledFrameSeconds();
    if (m_Packs && m_SecondsToRefresh <= 0)
        CheckGacha();
}

void GachasPanel::CheckGacha()
{
    m_SecondsToRefresh = 1;
    m_Shown            = CardPacks::GetWaiting();
    for (std::size_t i = 0; i < m_Slots.size(); ++i)
    {
        GameObject& slot = *m_Slots[i].Get();
        slot.FindBelow("Empty")->SetActive(i >= m_Shown.size());
        slot.FindBelow("Pack")->SetActive(i < m_Shown.size());
        if (i < m_Shown.size())
            ShowPack(slot, m_Shown[i]);
    }
}

void GachasPanel::ShowPack(GameObject& slot, Gacha pack) const
{
    const GachaData&  kind  = *m_Packs->GetKind(pack);
    const PackState   state = CardPacks::GetState(pack);
    const std::string time  = GameManager::Instance()->GetTimerManager().GetFormatedTime(CardPacks::GetTimerKey(pack));
    slot.FindBelow("PackName")->Get<Text>()->SetText(kind.name);
    slot.FindBelow("PackPicture")->Get<Image>()->SetSprite(Resources::Get().Load<Sprite>("Store/" + kind.imageName));
    slot.FindBelow("PackTime")
        ->Get<Text>()
        ->SetText(state == PackState::Closed  ? fmt::format("Takes {} h", kind.coolDownTimeAfterUnlock)
                  : state == PackState::Ready ? "Ready"
                                              : time);

    UIGenericButton& wait = *slot.FindBelow("WaitForPack")->Get<UIGenericButton>();
    UIGenericButton& open = *slot.FindBelow("OpenPack")->Get<UIGenericButton>();
    wait.GetGameObject().SetActive(state != PackState::Ready);
    if (state == PackState::Closed)
        wait.SetUIButtonType("Unlock", ButtonType::BLUE);
    else
        wait.SetAdButton("", "1 h less", ButtonType::LIGHTBLUE);
    if (state == PackState::Ready)
        open.SetUIButtonType("Open", ButtonType::GREEN);
    else
        open.SetIconandCountButton("Open", Wallet::Gems, std::to_string(m_Packs->GetGemsToOpen(pack)), ButtonType::YELLOW);
}

void GachasPanel::OnWait(int slot)
{
    const Gacha pack = m_Shown[static_cast<std::size_t>(slot)];
    if (CardPacks::GetState(pack) == PackState::Closed)
    {
        m_Packs->StartUnlocking(pack);
        return CheckGacha();
    }
    const auto shorten = [pack](const RewardedVideoPlacement& placement) {
        AnalyticsEvent::Instance().OnWatchAdsCompletedEvent(placement.placementName, "1|1");
        CardPacks::TakeAnHourOff(pack);
    };
    VYIronSourceManager::Instance().ShowRewardedVideo(ToText(AdPlacement::MP_GachaTimer), shorten,
                                                      &VYIronSourceManager::OnAdAvalabilityStatus);
}

void GachasPanel::OnOpen(int slot)
{
    const std::vector<ItemAttributes> goods = m_Packs->Open(m_Shown[static_cast<std::size_t>(slot)]);
    CheckGacha();
    if (!goods.empty())
        return ShowReceivedGoods(goods);
    Close();  // the popup leads to the store, which lies below this window
    PurchaseManager::ShowShortage(Wallet::Gems);
}
