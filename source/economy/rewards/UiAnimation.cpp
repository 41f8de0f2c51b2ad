#include "economy/rewards/UiAnimation.h"

#include "economy/rewards/RewardFlight.h"
#include "engine/scenes/GameObject.h"
#include "engine/time/Scheduler.h"
#include "engine/time/Tweens.h"
#include "engine/ui/UiRect.h"
#include "ui/framework/ResuableUIContainer.h"
#include "ui/notices/FullScreenRaycastBlocker.h"

using Orvel::UI::FullScreenRaycastBlocker;

namespace
{
// The most important currencies come first.
constexpr Wallet Order[]{ Wallet::XP,      Wallet::Trophies, Wallet::Coins,    Wallet::Gems,
                          Wallet::Tickets, Wallet::Energy,   Wallet::VQTCoins, Wallet::DiscountWheelTokens };

constexpr float EndSeconds    = 1;
constexpr float LiftScale     = 1.2f;
constexpr float LiftSeconds   = 0.1f;
constexpr float CardSeconds   = 0.4f;
constexpr float FlownScale    = 0.9f;
constexpr float ShrinkSeconds = 0.05f;

// For more icons there is a longer pause. All counters but the one for energy need a moment more, because they count.
float GetPause(const SingleRewardAnimationDataHolder& reward)
{
    const float counting = reward.eRewardType == Wallet::Energy ? 0 : 0.3f;
    return counting + 0.3f + 0.04f * static_cast<float>(std::clamp(reward.iRewardValue - 1, 0, 5));
}
}

void UiAnimation::StartAnimationScoreValue(std::vector<SingleRewardAnimationDataHolder> rewards,
                                           std::function<void()>                        onCompleted)
{
    std::ranges::stable_sort(rewards, {}, [](const SingleRewardAnimationDataHolder& reward) {
        return std::ranges::find(Order, reward.eRewardType) - std::begin(Order);
    });

    float seconds = 0;
    for (const SingleRewardAnimationDataHolder& reward : rewards)
        if (UiRect* source = reward.goAnimationSource.Get(); source && reward.iRewardValue > 0)
        {
            FlyToCounter(*source, reward.eRewardType, reward.iRewardValue, seconds);
            seconds += GetPause(reward);
        }

    ResuableUIContainer::Show<FullScreenRaycastBlocker>()->UpdateView(" ", 0);
    Scheduler::Get().AfterReal(seconds + EndSeconds, [onCompleted = std::move(onCompleted)] {
        ResuableUIContainer::Hide<FullScreenRaycastBlocker>();
        if (onCompleted)
            onCompleted();
    });
}

void UiAnimation::MoveCardAnimation(UiRect& card, Vector2 to)
{
    Transform&    size = card.GetTransform();
    TweenSequence sequence;
    sequence.Append({ size, &Transform::GetLocalScale, &Transform::SetLocalScale, Vector3(LiftScale), LiftSeconds });
    sequence.Append(
        Tween([&card] { return card.GetPosition(); }, to, CardSeconds, [&card](Vector2 place) { card.SetPosition(place); }));
    sequence.Join({ size, &Transform::GetLocalScale, &Transform::SetLocalScale, Vector3(FlownScale), ShrinkSeconds });
    GameObject& object = card.GetGameObject();
    Tweens::Get().Start(sequence.ToTween({ .target = &card, .onEnd = [&object] { object.Destroy(); } }));
}
