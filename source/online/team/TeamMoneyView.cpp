#include "online/team/TeamMoneyView.h"

#include "core/sound/SoundManager.h"
#include "data/ranked/RankedDataUpdater.h"
#include "data/saves/CachedData.h"
#include "engine/reflection/Reflect.h"
#include "engine/time/Tweens.h"
#include "engine/ui/Text.h"
#include "ui/SceneParts.h"
#include "ui/animation/AnimateScore.h"

#include <fmt/format.h>

REFLECT(TeamMoneyView)
{
    FIELD(m_MC);
    FIELD(m_MP);
    FIELD(m_MCChange);
    FIELD(m_MPChange);
}

void TeamMoneyView::OnEnable()
{
    RankedDataUpdater::onChanged.AddOnce(this, &TeamMoneyView::Update);
    Update();
}

void TeamMoneyView::OnDisable()
{
    RankedDataUpdater::onChanged.RemoveAll(this);
}

void TeamMoneyView::Update()
{
    const RankedUserModel* model = RankedDataUpdater::Instance().GetModel();
    if (!model)
        return;
    Show(model->mc, "mcValue", m_MC, m_MCChange);
    Show(model->mp, "mpValue", m_MP, m_MPChange);
}

void TeamMoneyView::Show(int balance, const char* key, const Handle<AnimateScore>& counter, const Handle<Text>& change)
{
    constexpr float CountSeconds = 1, FloatSeconds = 1.4f, FloatUnits = 50;

    const int last = CachedData::Get<int>(key, balance);
    if (last == balance)
        return counter.Get()->StartCount(balance, balance, 0);
    CachedData::Set(key, balance);
    counter.Get()->StartCount(last, balance, CountSeconds);
    if (balance > last)
        SoundManager::Instance().PlayEventSound(counter == m_MC ? SoundEventID::SFX_MC : SoundEventID::SFX_MP);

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
