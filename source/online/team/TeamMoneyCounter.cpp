#include "online/team/TeamMoneyCounter.h"

#include "core/sound/SoundManager.h"
#include "data/ranked/RankedDataUpdater.h"
#include "data/saves/CachedData.h"
#include "economy/rewards/RewardFlight.h"
#include "engine/reflection/Reflect.h"
#include "engine/scenes/GameObject.h"
#include "engine/time/Tweens.h"
#include "engine/ui/Icon.h"
#include "engine/ui/Text.h"
#include "online/tours/EntryFees.h"
#include "ui/SceneParts.h"
#include "ui/animation/AnimateScore.h"

#include <fmt/format.h>

REFLECT(TeamMoneyCounter)
{
    FIELD(m_CounterOfMC);
    FIELD(m_CounterOfMP);
    FIELD(m_ChangeOfMC);
    FIELD(m_ChangeOfMP);
}

void TeamMoneyCounter::OnEnable()
{
    RankedDataUpdater::onChanged.AddOnce(this, &TeamMoneyCounter::Update);
    Update();
}

void TeamMoneyCounter::OnDisable()
{
    RankedDataUpdater::onChanged.RemoveAll(this);
}

void TeamMoneyCounter::Update()
{
    const RankedUserModel* model = RankedDataUpdater::Instance().GetModel();
    if (!model)
        return;
    Show(model->mc, ShownMcKey, m_CounterOfMC, m_ChangeOfMC);
    Show(model->mp, ShownMpKey, m_CounterOfMP, m_ChangeOfMP);
}

void TeamMoneyCounter::Show(int balance, std::string_view key, const Handle<AnimateScore>& counter, const Handle<Text>& change)
{
    constexpr float CountSeconds = 1, FloatSeconds = 1.4f, FloatUnits = 50;

    const int last = CachedData::GetScrambled(key);
    if (last == balance)
        return counter.Get()->StartCount(balance, balance, 0);
    CachedData::SetScrambled(key, balance);
    counter.Get()->StartCount(last, balance, CountSeconds);
    if (balance > last)
    {
        SoundManager::Instance().PlayEventSound(counter == m_CounterOfMC ? SoundEventID::SFX_MC : SoundEventID::SFX_MP);
        StartRoutine(Fly(*counter.Get()->GetGameObject().GetParent()->FindPath("Icon")->Get<Icon>(), balance - last));
    }

    Text& words = *change.Get();
    words.SetPlainText(fmt::format("{:+}", balance - last));
    Tweens::Get().StopGroup(&words);
    Tweens::Get().Start([] { return 1.0f; }, 0.0f, FloatSeconds,
                        [&words](float left) {
                            Color color = words.GetColor();
                            color.alpha = left;
                            words.SetColor(color);
                            words.GetRect().SetPosition({ words.GetRect().GetPosition().x, -FloatUnits * (2 - left) });
                        },
                        { .ease = Ease::InQuad, .target = &words, .group = &words });
}

Routine TeamMoneyCounter::Fly(Icon& sign, int amount)
{
    constexpr float SecondsToOpen = 0.4f;
    co_await RealSeconds(SecondsToOpen);
    FlySigns(sign.GetIcon(), amount, sign.GetRect());
}
