#include "online/team/TeamMoneyCounter.h"

#include "core/sound/SoundManager.h"
#include "data/ranked/RankedDataUpdater.h"
#include "data/saves/CachedData.h"
#include "engine/WhileAlive.h"
#include "engine/reflection/Reflect.h"
#include "engine/time/Tweens.h"
#include "engine/ui/Text.h"
#include "online/team/TeamGainView.h"
#include "online/tours/EntryFees.h"
#include "ui/animation/AnimateScore.h"

#include <fmt/format.h>

REFLECT(TeamMoneyCounter)
{
    FIELD(m_CounterOfMC);
    FIELD(m_CounterOfMP);
    FIELD(m_ChangeOfMC);
    FIELD(m_ChangeOfMP);
}

namespace
{
constexpr float CountSeconds = 1;
}

void TeamMoneyCounter::OnEnable()
{
    RankedDataUpdater::onChanged.AddOnce(this, &TeamMoneyCounter::Update);
    Update();
}

void TeamMoneyCounter::OnDisable()
{
    RankedDataUpdater::onChanged.RemoveAll(this);
    if (TeamGainView* celebration = m_Celebration.Get())
        celebration->Close();
    m_Celebration = nullptr;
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
    const int last = CachedData::GetScrambled(key);
    if (last == balance)
        return counter.Get()->StartCount(balance, balance, 0);
    CachedData::SetScrambled(key, balance);
    if (balance < last)
    {
        counter.Get()->StartCount(last, balance, CountSeconds);
        return Float(*change.Get(), balance - last);
    }
    counter.Get()->StartCount(last, last, 0);
    StartRoutine(Celebrate(counter, last, balance));
}

Routine TeamMoneyCounter::Celebrate(Handle<AnimateScore> counter, int from, int to)
{
    const bool isMC = counter == m_CounterOfMC;
    co_await NextPass();  // the screen may still be in the making
    m_Celebration = TeamGainView::Open({ .icon    = isMC ? "mc" : "mp",
                                         .amount  = to - from,
                                         .sound   = isMC ? SoundEventID::SFX_MC : SoundEventID::SFX_MP,
                                         .onShown = WhileAlive(*this, [this, counter, from, to] {
                                             if (GetIsActiveAndEnabled())
                                                 StartRoutine(CountUp(counter, from, to));
                                         }) });
}

Routine TeamMoneyCounter::CountUp(Handle<AnimateScore> counter, int from, int to)
{
    constexpr float SecondsToLook = 1;  // at the card
    co_await RealSeconds(SecondsToLook);
    const std::string_view key = counter == m_CounterOfMC ? ShownMcKey : ShownMpKey;
    if (CachedData::GetScrambled(key) == to)  // otherwise it has changed again, and the counter already tells that
        counter.Get()->StartCount(from, to, CountSeconds);
}

// Rises to its counter from below while it appears, and is gone at once.
void TeamMoneyCounter::Float(Text& words, int change)
{
    constexpr float RiseSeconds = 1, FadeSeconds = 0.1f, FloatUnits = 50;

    const auto setAlpha = [&words](float alpha) {
        Color color = words.GetColor();
        color.alpha = alpha;
        words.SetColor(color);
    };
    const auto rise = [&words, setAlpha](double part, bool /*isFirst*/) {
        setAlpha(static_cast<float>(part));
        words.GetRect().SetPosition({ words.GetRect().GetPosition().x, FloatUnits * (static_cast<float>(part) - 2) });
    };
    const auto fade = [setAlpha](double part, bool /*isFirst*/) { setAlpha(1 - static_cast<float>(part)); };
    words.SetPlainText(fmt::format("{:+}", change));
    TweenSequence both;
    both.Append(Tween(rise, RiseSeconds, { .target = &words })).Append(Tween(fade, FadeSeconds, { .target = &words }));
    Tweens::Get().StopGroup(&words);
    Tweens::Get().Start(both.ToTween({ .target = &words, .group = &words }));
}
