/*
 * Ends a challenge match with a screen of stars and rewards, or with an offer from the store after
 * a loss. OnInitialize hooks into the end of the match and holds up its stages while a transition
 * leads to this screen. Fill then shows the result and lets the stages go on. From there, a win
 * runs the star animation, a loss looks for a product to recommend, and the next button leaves the
 * match.
 */
#include "modes/challenges/UIChallengeResultScreen.h"

#include "core/sound/SoundManager.h"
#include "economy/rewards/RewardList.h"
#include "economy/shop/BundlePurchase.h"
#include "economy/store/StoreBundle.h"
#include "economy/store/StoreTransactionHandler.h"
#include "engine/WhileAlive.h"
#include "engine/reflection/Reflect.h"
#include "engine/scenes/GameObject.h"
#include "engine/ui/Control.h"
#include "engine/ui/Text.h"
#include "match/gameplay/GamePlayController.h"
#include "match/gameplay/MatchFlow.h"
#include "match/gameplay/MatchInfo.h"
#include "modes/challenges/ChallengeMode.h"
#include "modes/challenges/ChallengeTexts.h"
#include "modes/challenges/UserChallengePrefs.h"
#include "presentation/screens/GamePlayUIController.h"
#include "presentation/transitions/TransitionController.h"
#include "telemetry/AnalyticsEvent.h"
#include "ui/SceneParts.h"
#include "ui/widgets/CurrencyIcons.h"
#include "ui/widgets/UIGenericButton.h"

using Product = StoreTransactionHandler::ProductID;

REFLECT(UIChallengeResultScreen)
{
    Base<MatchScreen>();
    FIELD(m_Title);
    FIELD(m_ChallengeName);
    FIELD(m_Shortfall);
    FIELD(m_ChallengeCompletedRoot);
    FIELD(m_ChallengeFailedRoot);
    FIELD(m_ChallengeFailWithoutProducts);
    FIELD(m_StarsOnCompleteScreen);
    FIELD(m_Rewards);
    FIELD(m_ProductName);
    FIELD(m_ProductItems);
    FIELD(m_BuyButton);
    FIELD(m_NextButton);
    METHOD(BuyProduct);
    METHOD(OnNextButtonClicked);
}

void UIChallengeResultScreen::OnInitialize()
{
    // Puts this handler ahead of the adverts, which come in the same stage.
    constexpr int BeforeAdverts = -1;

    GamePlayController* play = GamePlayController::Instance();
    if (!play)
        return;
    // The stage waits until resume is called. Without a challenge or a settlement there is nothing
    // to show, so it goes on at once; otherwise Fill calls it later.
    const auto show = [this](Resume resume) {
        const Settlement* settlement = GamePlayController::Instance()->GetFlow().GetSettlement();
        if (!FindChallengeMode() || !settlement)
            return resume();
        const bool isWon = settlement->userResult == MatchResult::Won;
        // Stored before the transition starts, because the transition's callback switches to this
        // screen, and Fill takes it from here.
        m_Resume         = resume;
        TransitionController::showTransition(isWon ? TransitionId::ChallengeCompleted : TransitionId::ChallengeFailed,
                                             [] { GamePlayUIController::Instance()->SwitchScreen<UIChallengeResultScreen>(); });
    };
    play->GetStages().Add(Stage::MatchEnd, *this, show, BeforeAdverts);
}

// Needs both the settlement and the challenge mode, and leaves the screen as it was without them.
// The result comes from the settlement, the stars and the objectives from the mode.
void UIChallengeResultScreen::Fill(MatchInfo&)
{
    const Settlement*    settlement = GamePlayController::Instance()->GetFlow().GetSettlement();
    const ChallengeMode* mode       = FindChallengeMode();
    if (!settlement || !mode)
        return;
    SoundManager::Instance().StopCrowdSoundSource();
    const bool isWon = settlement->userResult == MatchResult::Won;
    SetWords(m_Title, isWon ? "CHALLENGE COMPLETED" : "CHALLENGE FAILED");
    SetWords(m_ChallengeName, mode->GetChallenge().Tag);
    m_Shortfall.Get()->SetPlainText(isWon ? "" : GetShortfall(mode->GetTracker().GetObjectives()));
    SetShown(m_ChallengeCompletedRoot, isWon);
    // Both failure panels start hidden. After a loss, ShowRecommendation shows exactly one of
    // them.
    SetShown(m_ChallengeFailedRoot, false);
    SetShown(m_ChallengeFailWithoutProducts, false);
    m_Rewards.Get()->Show(settlement->rewards);
    if (isWon)
        StartRoutine(AnimateStars(mode->GetStars()));
    else
        ShowRecommendation();
    // The exchange empties m_Resume before the call, so filling the screen again can't resume the
    // same stage twice.
    if (const std::optional<Resume> resume = std::exchange(m_Resume, std::nullopt))
        (*resume)();
}

// Hides the stars, then lights them one by one with a sound. `stars` mustn't exceed the length of
// m_StarsOnCompleteScreen, which it indexes.
Routine UIChallengeResultScreen::AnimateStars(int stars)
{
    constexpr float SecondsBetween = 0.5f;

    for (const Handle<GameObject>& star : m_StarsOnCompleteScreen)
        SetShown(star, false);
    for (int i = 0; i < stars; ++i)
    {
        // The first star doesn't wait: three stars light up at 0, 0.5 and 1 second.
        co_await RealSeconds(i == 0 ? 0 : SecondsBetween);
        SoundManager::Instance().PlayEventSound(SoundEventID::SFX_Star);
        SetShown(m_StarsOnCompleteScreen[static_cast<std::size_t>(i)], true);
    }
}

// A challenge recommends two items of the store: the second is for players who have lost it before. Items that the player owns
// aren't offered.
void UIChallengeResultScreen::ShowRecommendation()
{
    const StoreTransactionHandler& store     = StoreTransactionHandler::Instance();
    const ChallengeData&           challenge = FindChallengeMode()->GetChallenge();
    std::array                     offers{ challenge.primaryRecommendation, challenge.secondaryRecommendation };
    // From the second attempt on, the secondary item is tried first. The other one remains as a
    // fallback, for example if the player owns the secondary item.
    if (LoadChallengePrefs().GetAttempts(challenge.ChallengeNo) > 1)
        std::ranges::reverse(offers);
    // Takes the first offer that the store knows and that isn't purchased. The store data is
    // checked first, so an unknown number is passed over.
    const auto product = std::ranges::find_if(offers, [&store](int offer) {
        const auto id = static_cast<Product>(offer);
        return store.GetStoreData(id) && !store.GetProductData(id).IsPurchased;
    });
    // -1 stands for no offer. BuyProduct relies on this field, so it must be set before the button
    // can be used.
    m_Product          = product == offers.end() ? -1 : *product;
    SetShown(m_ChallengeFailedRoot, m_Product >= 0);
    SetShown(m_ChallengeFailWithoutProducts, m_Product < 0);
    if (m_Product < 0)
        return;
    const StoreBundle& bundle = *store.GetStoreData(static_cast<Product>(m_Product));
    SetWords(m_ProductName, bundle.productName);
    m_ProductItems.Get()->Show(bundle.GetAllItems());
    // A local copy, because the button takes a pointer to the price.
    const ItemAttributes price = bundle.GetCurrentCost();
    m_BuyButton.Get()->SetUIButtonType(FormatAmount(price.value), &price);
}

// Needs a product found by ShowRecommendation, as the bundle is dereferenced unchecked. The
// recommendation is chosen again whether or not the purchase succeeded: a bought item gives way to
// the other offer or to the panel without products, and an unsold one can stay.
void UIChallengeResultScreen::BuyProduct()
{
    const StoreBundle* bundle = StoreTransactionHandler::Instance().GetStoreData(static_cast<Product>(m_Product));
    StartBundlePurchase(*bundle, WhileAlive(*this, [this](bool) { ShowRecommendation(); }));
}

void UIChallengeResultScreen::OnNextButtonClicked()
{
    // The back key calls this method directly, so the state of the button is checked here too.
    // Disabling it below makes a second press harmless while the match is being left.
    if (!m_NextButton.Get()->GetIsInteractable())
        return;
    m_NextButton.Get()->SetIsInteractable(false);
    StopAllRoutines();  // no further stars
    const MatchInfo* match = FindMatch();
    // The event is sent just for a match without autoplay, and if the player hasn't bought the ad
    // bundle.
    if (match && match->numOfAutoplayDone == 0 && !StoreTransactionHandler::Instance().IsAdBundleBought())
        AnalyticsEvent::Instance().AddEvent("INTERSTITIAL_ADS_AfterMatch");
    SoundManager::Instance().StopAllSound();
    GamePlayController::Instance()->GetFlow().LeaveMatch();
}
