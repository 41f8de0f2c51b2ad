/*
 * Shows a set of stadium pictures as cards and then reports back. Initialize fills in the sprites
 * and the greeting, activates the object and starts Show, a routine that brings the cards in one
 * after another, holds them, sends them out in the same order and calls m_OnComplete last. Both
 * animations run on unscaled time, so a changed game speed doesn't alter them.
 */
#include "modes/worldcup/GreetingCardView.h"

#include "engine/Random.h"
#include "engine/reflection/Reflect.h"
#include "engine/reflection/Type.h"
#include "engine/resources/Resources.h"
#include "engine/scenes/GameObject.h"
#include "engine/time/Clock.h"
#include "engine/time/Ease.h"
#include "engine/ui/Image.h"
#include "engine/ui/OpacityGroup.h"
#include "engine/ui/Text.h"
#include "engine/ui/UiRect.h"
#include "ui/SceneParts.h"
#include "user/manager/GameManager.h"
#include "user/manager/StadiumScenes.h"

REFLECT(GreetingCardView)
{
    FIELD(m_CardImages);
    FIELD(m_Greeting);
}

void GreetingCardView::Initialize(const std::string& cardSet, std::function<void()> onComplete)
{
    m_OnComplete = std::move(onComplete);
    // A card set without a matching stadium tag keeps the present pictures and words, but Show
    // still runs, so the caller still gets its callback.
    if (const auto stadium = FromText<StadiumTags>("KV_Stadium_" + cardSet))
    {
        constexpr std::array Times{ StadiumMode::Morning, StadiumMode::Night };
        // The first card shows the morning and the second the night. Further cards keep the sprite
        // they have.
        for (std::size_t i = 0; i < m_CardImages.size() && i < Times.size(); ++i)
            m_CardImages[i].Get()->SetSprite(Resources::Get().Load<Sprite>(
                "UI/Grounds/" + GetStadiumSceneName(*stadium, MemoryTier::MemoryTier1, Times[i])));
        SetWords(m_Greeting, GameManager::Instance()->getStadiumName(*stadium));
    }
    GetGameObject().SetActive(true);
    StartRoutine(Show(Random::Other().Part() > 0.5f));
}

Routine GreetingCardView::Show(bool isDropping)
{
    constexpr float EntrySeconds = 0.5f, StaySeconds = 3, ExitSeconds = 0.5f, OutOfSight = 2000;

    const auto getCard = [this](std::size_t card) -> GameObject& {
        return *m_CardImages[card].Get()->GetGameObject().GetParent();
    };
    // Scaling from 4 down to 1 looks like a drop onto the table, from 0 up to 1 like growing.
    const float from = isDropping ? 4.0f : 0.0f;
    for (std::size_t card = 0; card < m_CardImages.size(); ++card)
        getCard(card).Get<OpacityGroup>()->SetAlpha(0);
    for (std::size_t card = 0; card < m_CardImages.size(); ++card)
        for (float part = 0; part <= 1; part += Clock::Get().GetUnscaledFrameSeconds() / EntrySeconds)
        {
            getCard(card).GetTransform().SetLocalScale(Vector3(Lerp(from, 1.0f, Apply(Ease::OutBounce, part))));
            // Fully opaque once part reaches 0.2, which is 0.1 seconds into the entry.
            getCard(card).Get<OpacityGroup>()->SetAlpha(std::min(part * 5, 1.0f));
            co_await NextPass();
        }
    // The last pass can end just short of part 1, so the exact scale is set here.
    for (std::size_t card = 0; card < m_CardImages.size(); ++card)
        getCard(card).GetTransform().SetLocalScale(Vector3(1));

    co_await RealSeconds(StaySeconds);
    for (std::size_t card = 0; card < m_CardImages.size(); ++card)
    {
        UiRect&       rect = UiRect::Of(getCard(card));
        const Vector2 home = rect.GetPosition();
        for (float part = 0; part <= 1; part += Clock::Get().GetUnscaledFrameSeconds() / ExitSeconds)
        {
            // Cards left of the centre leave to the left, the others to the right. Halfway
            // through, the cubic ease has moved a card by 0.125 * 2000 = 250 units.
            rect.SetPosition(home + Vector2((home.x < 0 ? -OutOfSight : OutOfSight) * Apply(Ease::InCubic, part), 0));
            getCard(card).Get<OpacityGroup>()->SetAlpha(1 - part);
            co_await NextPass();
        }
        getCard(card).Get<OpacityGroup>()->SetAlpha(0);
    }
    GetGameObject().SetActive(false);
    // Called without a check, so Initialize needs a callable onComplete.
    m_OnComplete();
}
