#include "economy/packs/GachasPanel.h"

#include "core/defines/AdPlacement.h"
#include "core/timers/TimerManager.h"
#include "economy/shop/BundlePurchase.h"
#include "economy/store/PurchaseManager.h"
#include "engine/reflection/Reflect.h"
#include "engine/resources/Resources.h"
#include "engine/scenes/GameObject.h"
#include "engine/time/Clock.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "telemetry/AnalyticsEvent.h"
#include "telemetry/ads/VYIronSourceManager.h"
#include "ui/framework/ResuableUIContainer.h"
#include "ui/guide/GuideOverlay.h"
#include "ui/guide/GuidedTour.h"
#include "ui/widgets/UIGenericButton.h"
#include "user/manager/GameManager.h"
#include "user/profile/UserProfile.h"

#include <fmt/format.h>

namespace
{
void EndFTUE()
{
    if (GuidedTour::isFTUEPlaying())
        GuideOverlay::Find()->Hide();
}
}

REFLECT(GachasPanel)
{
    Base<AbstractAnimatableResuableUI>();
    FIELD(m_Slots);
    FIELD(m_ClosePacks);
    METHOD(OnWait);
    METHOD(OnOpen);
}

void GachasPanel::Open(std::function<void()> onClosed)
{
    GachasPanel& panel = *ResuableUIContainer::Show<GachasPanel>();
    panel.m_OnClosed   = std::move(onClosed);
    panel.CheckFTUE();
}

void GachasPanel::OnHide()
{
    EndFTUE();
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

void GachasPanel::CheckFTUE()
{
    const std::optional<Gacha> pack  = CardPacks::FindDue();
    GuideOverlay*              guide = GuideOverlay::Find();
    if (GameManager::Instance()->GetUserProfile().isGachaFTUECompleted || !pack || !guide)
        return;
    const auto slot    = std::ranges::find(m_Shown, pack->tempID, &Gacha::tempID) - m_Shown.begin();
    const bool isReady = CardPacks::GetState(*pack) == PackState::Ready;
    guide->Show(isReady ? "FTUE_Multiplayer_TeamManagement_Gacha_OpenNow" : "FTUE_Multiplayer_TeamManagement_Gacha_Unlock",
                slot < 2 ? FTUEInstructionAnchor::BottomRight : FTUEInstructionAnchor::BottomLeft,  // beside the pack
                *m_Slots[static_cast<std::size_t>(slot)].Get()->FindBelow(isReady ? "OpenPack" : "WaitForPack")->Get<Button>());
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
        EndFTUE();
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
    {
        if (GuidedTour::isFTUEPlaying())
            GuideOverlay::Find()->Show("FTUE_Multiplayer_TeamManagement_Gacha_Complete", FTUEInstructionAnchor::BottomLeft,
                                       *m_ClosePacks.Get());
        return ShowReceivedGoods(goods);
    }
    Close();  // the popup leads to the store, which lies below this window
    PurchaseManager::ShowShortage(Wallet::Gems);
}
