#include "online/shops/SpinTheWheelView.h"

#include "core/sound/SoundManager.h"
#include "core/util/Dates.h"
#include "data/ranked/RankedDataUpdater.h"
#include "engine/Random.h"
#include "engine/reflection/Reflect.h"
#include "engine/scenes/GameObject.h"
#include "engine/scenes/Transform.h"
#include "engine/time/Routine.h"
#include "engine/time/Tweens.h"
#include "engine/ui/Text.h"
#include "online/shops/GeneratedCardsView.h"
#include "online/shops/MPDailyRewardView.h"
#include "online/shops/RankedGifts.h"
#include "online/team/MultiplayerMainMenuView.h"
#include "ui/SceneParts.h"
#include "user/manager/GameManager.h"

#include <fmt/format.h>

REFLECT(SpinTheWheelView)
{
    Base<Orvel::UI::AnimatableState>();
    FIELD(m_Disc);
    FIELD(m_Prizes);
    FIELD(m_SpinText);
    FIELD(m_MP);
    METHOD(Spin);
}

namespace
{
constexpr float DegreesOfAPrize = 360.0f / static_cast<float>(RankedWheel::Wedges.size());
}

void SpinTheWheelView::OnShow()
{
    for (std::size_t i = 0; i < m_Prizes.size(); ++i)
        m_Prizes[i].Get()->Show(RankedWheel::Wedges[i].gift);
    m_IsSpinning = false;
    TurnTo(0);
    Fill();
}

void SpinTheWheelView::OnHide()
{
    Tweens::Get().StopGroup(this);
}

void SpinTheWheelView::Fill()
{
    const RankedUserModel* model = RankedDataUpdater::Instance().GetModel();
    if (!model)
        return;
    SetWords(m_MP, std::to_string(model->mp));
    SetWords(m_SpinText, RankedWheel::GetIsFree(*model, Utility::GetTimestampNow())
                             ? "FREE SPIN"
                             : fmt::format("SPIN FOR {} MP", RankedWheel::PriceMP));
}

void SpinTheWheelView::TurnTo(float degrees)
{
    m_Degrees = degrees;
    m_Disc.Get()->GetTransform().SetLocalRotation(FromEulerDegrees({ 0, 0, degrees }));
    for (const Handle<RankedGiftView>& prize : m_Prizes)
        prize.Get()->GetTransform().SetLocalRotation(FromEulerDegrees({ 0, 0, -degrees }));
}

void SpinTheWheelView::Spin()
{
    if (m_IsSpinning)
        return;
    std::optional<RankedWheel::Result> result = RankedWheel::Spin(Utility::GetTimestampNow(), Random::Other());
    if (!result)
        return GameManager::Instance()->showToastOnUiThread("INSUFFICIENT MP", false);
    StartRoutine(InitiateWheelSpin(result->wedge, std::move(result->cards)));
}

Routine SpinTheWheelView::InitiateWheelSpin(std::size_t wedge, RankedCards cards)
{
    constexpr float SpinSeconds = 4, SpinTurns = 5, SecondsToCards = 0.8f;

    m_IsSpinning = true;
    SoundManager::Instance().PlayEventSound(SoundEventID::SFX_SpinLoop);
    Tweens::Get().Start([this] { return std::fmod(m_Degrees, 360.0f); },
                        SpinTurns * 360 + static_cast<float>(wedge) * DegreesOfAPrize, SpinSeconds,
                        [this](float degrees) { TurnTo(degrees); }, { .ease = Ease::OutQuart, .target = this, .group = this });
    co_await RealSeconds(SpinSeconds);
    SoundManager::Instance().PlayEventSound(SoundEventID::SFX_SpinEnd);
    m_IsSpinning = false;
    Fill();
    if (cards.empty())
        co_return;
    co_await RealSeconds(SecondsToCards);
    GeneratedCardsView::Open(*GetStateMachine(), cards, "PLAYER CARDS");
}

void SpinTheWheelView::OnClickBack()
{
    if (m_IsSpinning)
        return GameManager::Instance()->showToastOnUiThread("PLEASE WAIT WHILE THE CURRENT SPIN FINISHES", false);
    GetStateMachine()->SwitchState<MultiplayerMainMenuView>();
}
