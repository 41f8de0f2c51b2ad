/*
 * Runs the screen of the wheel: it starts spins, turns the disc to sectors that are already drawn
 * and lists the prizes. Begin takes a finished Result from RankedWheel and starts
 * InitiateWheelSpin, which turns the disc, adds the results one by one and at last opens the
 * cards. While m_IsInitiated is set, new spins, paging and leaving are refused, and m_IsSkipped
 * cuts the animation short. m_SpinsAlloted is the team's stock while the wheel rests, and the
 * number of results still to be shown while it turns.
 */
#include "online/shops/SpinTheWheelView.h"

#include "core/defines/AdPlacement.h"
#include "core/sound/SoundManager.h"
#include "core/util/Dates.h"
#include "data/ranked/RankedDataUpdater.h"
#include "economy/store/PurchaseManager.h"
#include "engine/Random.h"
#include "engine/WhileAlive.h"
#include "engine/reflection/Reflect.h"
#include "engine/scenes/GameObject.h"
#include "engine/scenes/Transform.h"
#include "engine/time/Clock.h"
#include "engine/time/Routine.h"
#include "engine/ui/Button.h"
#include "engine/ui/Icon.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "engine/ui/Ui.h"
#include "online/shops/GeneratedCardsView.h"
#include "online/shops/RankedGoods.h"
#include "online/shops/RankedIAPHelper.h"
#include "telemetry/ads/VYIronSourceManager.h"
#include "ui/SceneParts.h"
#include "ui/widgets/UIGenericButton.h"
#include "user/manager/GameManager.h"

#include <fmt/format.h>

REFLECT(SpinWheelItemWidget)
{
    FIELD(m_Icon);
    FIELD(m_Name);
}

REFLECT(SpinTheWheelView)
{
    Base<Orvel::UI::AnimatableState>();
    FIELD(m_Money);
    FIELD(m_Disc);
    FIELD(m_SpinWheelItems);
    FIELD(m_Results);
    FIELD(m_PreviousResults);
    FIELD(m_NextResults);
    FIELD(m_SampleDot);
    FIELD(m_RewardsInfo);
    FIELD(m_SpinRemaining);
    FIELD(m_CoolDown);
    FIELD(m_SpinButton);
    FIELD(m_BuySpin);
    FIELD(m_WatchVideo);
    FIELD(m_Buy10);
    FIELD(m_Buy50);
    FIELD(m_SkipButton);
    FIELD(m_Prize);
    METHOD(OnClickButton);
    METHOD(StepResults);
}

namespace
{
constexpr float DegreesOfASector = 360.0f / RankedWheel::Sectors;

// Starts and ends slowly
float SmootherStep(float part)
{
    // Maps 0 to 0, 0.5 to 0.5 and 1 to 1, with no speed at either end.
    return part * part * part * (part * (6 * part - 15) + 10);
}

void TellToWait()
{
    GameManager::Instance()->showToastOnUiThread("PLEASE WAIT WHILE THE CURRENT SPIN FINISHES", false);
}
}

void SpinWheelItemWidget::UpdateWidget(const RewardsData& reward)
{
    // Everything but a card of players gets a money icon: "mc" for MC and "mp" for the rest.
    const bool isMoney = reward.IAPItemType != RankedIAPItemType::Players;
    m_Icon.Get()->SetIcon(!isMoney ? "person" : reward.IAPItemType == RankedIAPItemType::MC ? "mc" : "mp");
    SetWords(m_Name, reward.ItemName);
}

void SpinTheWheelView::OnShow()
{
    const SpinTheWheelCloudConfig config = RankedWheel::GetConfig();
    // GetConfig returns the sectors in the order of their numbers, so widget i belongs to sector
    // i. The smaller size limits the loop, as the config may be empty.
    for (std::size_t i = 0; i < std::min(m_SpinWheelItems.size(), config.SpinTheWheelRewardsConfigs.size()); ++i)
        m_SpinWheelItems[i].Get()->UpdateWidget(config.SpinTheWheelRewardsConfigs[i]);
    // OnHide can stop a spin halfway, which would leave this set. It must be cleared before
    // ShowResults and ShowButtons, which read it.
    m_IsInitiated = false;
    ShowResults(0);  // the player returns from looking at the cards
    SetShown(m_RewardsInfo, m_Won.empty());
    m_Prize.Get()->GetGameObject().SetActive(false);

    const InappPurchaseManager& money = PurchaseManager::Instance().inappPurchaseManager;
    using enum RankedWheel::Purchase;
    m_Buy10.Get()->SetUIButtonType(money.GetLocalizePriceString(RankedWheel::GetLot(PackOf10).IapName), ButtonType::YELLOW);
    m_Buy50.Get()->SetUIButtonType(money.GetLocalizePriceString(RankedWheel::GetLot(PackOf50).IapName), ButtonType::YELLOW);
    m_BuySpin.Get()->GetGameObject().SetActive(config.IsInGamePurchaseEnabled && config.InGameCurrencyType == 0);
    m_WatchVideo.Get()->GetGameObject().SetActive(config.IsInGamePurchaseEnabled && config.InGameCurrencyType == 1);
    // The disc returns to where it last stopped. m_StartAngle has the opposite sign of the disc's
    // rotation.
    SetAngle(-m_StartAngle);
    ShowButtons();
    // Ends a countdown that may still run, so that there is just one.
    StopAllRoutines();
    StartRoutine(CountDown());
    // Without spins, keys and gamepads would begin on a button that takes MP at once, or money.
    if (m_SpinsAlloted == 0)
        Ui::Get().focus.Set(backBtn.Get());
}

// Stopping a spin here costs the player just the animation, since the rewards were given before it
// began.
void SpinTheWheelView::OnHide()
{
    StopAllRoutines();
    SoundManager::Instance().StopSound();
}

// Shows the button to spin if the team has spins. The other buttons wait until the wheel stops.
void SpinTheWheelView::ShowButtons()
{
    const RankedUserModel* team = RankedDataUpdater::Instance().GetModel();
    // During a spin the team's stock is already 0, so the number that AddResult counts down is
    // kept instead.
    if (!m_IsInitiated)
        m_SpinsAlloted = team ? team->spin_avl : 0;
    SetWords(m_SpinRemaining, fmt::format("SPIN REMAINING: {}", m_SpinsAlloted));
    m_SpinButton.Get()->SetIsInteractable(!m_IsInitiated && m_SpinsAlloted > 0);
    SetShown(m_Money, !m_IsInitiated);  // the result is already paid, but not shown yet
    // Hidden for the last spin, and so for a single one, as there are no further spins to skip.
    SetShown(m_SkipButton, m_IsInitiated && !m_IsSkipped && m_SpinsAlloted > 1);
}

Routine SpinTheWheelView::CountDown()
{
    // Only a spin for a video is free; the other one costs MP.
    const std::string next =
        RankedWheel::GetConfig().InGameCurrencyType == 1 ? "NEXT FREE SPIN AVAILABLE IN: " : "NEXT SPIN AVAILABLE IN: ";
    for (;;)
    {
        // Read again each second, so the buttons follow a spin made in the meantime. Without a
        // team there is no wait.
        const RankedUserModel* team    = RankedDataUpdater::Instance().GetModel();
        const std::int64_t     seconds = team ? RankedWheel::GetSecondsToSpin(*team, Utility::GetTimestampNow()) : 0;
        SetWords(m_CoolDown, seconds > 0 ? next + Utility::FormatCountdown(seconds) : "");
        const auto show = [seconds](const Handle<UIGenericButton>& button, const std::string& words) {
            button.Get()->SetUIButtonType(words, seconds > 0 ? ButtonType::GRAY : ButtonType::BLUE);
            button.Get()->GetButton()->SetIsInteractable(seconds <= 0);
        };
        show(m_BuySpin, fmt::format("GET A SPIN @ {} MPs", RankedWheel::GetLot(RankedWheel::Purchase::MP).Value));
        show(m_WatchVideo, "GET A SPIN BY WATCHING A VIDEO");
        co_await RealSeconds(1);
    }
}

void SpinTheWheelView::OnClickButton(int button)
{
    using enum ButtonName;
    // Handled before the test below, because this button is meant for the time when the wheel
    // turns.
    if (static_cast<ButtonName>(button) == SkipSpinWheelAnimation)
    {
        m_IsSkipped = true;
        return ShowButtons();
    }
    if (m_IsInitiated)
        return TellToWait();
    switch (static_cast<ButtonName>(button))
    {
    // SpinHeld reports NotFound if the stock is empty, and Begin then does nothing.
    case SpinTheWheel: return Begin(RankedWheel::SpinHeld(Random::Other()));
    case BuySpinPackOf10WithRealCurrency: return BuyPack(RankedWheel::Purchase::PackOf10);
    case BuySpinPackOf50WithRealCurrency: return BuyPack(RankedWheel::Purchase::PackOf50);
    case BuyASpinWithIngameCurrency: return SpinOnce(RankedWheel::Purchase::MP);
    case BuyASpinWithRewardedVideo:
        return VYIronSourceManager::Instance().ShowRewardedVideo(
            ToText(AdPlacement::Spin_Wheel),
            WhileAlive(*this, [this](const RewardedVideoPlacement&) { SpinOnce(RankedWheel::Purchase::Video); }),
            &VYIronSourceManager::OnAdAvalabilityStatus);
    default: return;
    }
}

// The team gets paid spins before the wheel turns, so they aren't lost if the game is killed.
void SpinTheWheelView::BuyPack(RankedWheel::Purchase pack)
{
    const auto spin = WhileAlive(*this, [this] { Begin(RankedWheel::SpinHeld(Random::Other())); });
    // The goods are taken before the spin, because SpinHeld uses the stock that it finds,
    // including older spins. This step stands outside the guarded callback, so it doesn't depend
    // on this screen.
    RankedIAPHelper::RealCurrencyPurchase(RankedWheel::GetLot(pack).IapName, {}, [spin] {
        TakeParkedGoods();
        spin();
    });
}

void SpinTheWheelView::SpinOnce(RankedWheel::Purchase purchase)
{
    RankedWheel::Result result = RankedWheel::SpinOnce(purchase, Utility::GetTimestampNow(), Random::Other());
    // NotAcceptable means too little MP and leads to the shortage message. Begin drops other
    // failures without a word.
    if (result.status == PurchaseStatus::NotAcceptable)
        return RankedIAPHelper::ShowShortage(*GetStateMachine(), MultiplayerCurrencyType::MP);
    Begin(std::move(result));
}

void SpinTheWheelView::Begin(RankedWheel::Result result)
{
    if (result.status == PurchaseStatus::OK)
        StartRoutine(InitiateWheelSpin(std::move(result.rewards), std::move(result.cards)));
}

void SpinTheWheelView::SetAngle(float degrees)
{
    m_Disc.Get()->GetTransform().SetLocalRotation(FromEulerDegrees({ 0, 0, degrees }));
}

// Turns the disc by several rounds and stops it at the sector. For sector 2 and 4 rounds, `to` is
// -(90 + 1440) = -1530, of which fmod keeps -90, so the disc rests at 90 degrees. The next turn
// starts from there.
Routine SpinTheWheelView::TurnTo(int sector)
{
    constexpr float SecondsOfEndSound = 2.25f;
    Random&         random            = Random::Other();
    const float     seconds           = random.Float(5, 7);
    const float     from              = m_StartAngle;
    // The start lies between -360 and 0 and the end is at least three rounds below 0, so the disc
    // keeps its direction and turns even if the same sector comes twice.
    const float     to        = -(DegreesOfASector * static_cast<float>(sector) + 360 * static_cast<float>(random.Int(3, 7)));
    SoundManager&   sounds    = SoundManager::Instance();
    bool            isSlowing = false;

    sounds.StopSound();
    sounds.PlayEventSound(SoundEventID::SFX_SpinLoop);
    // A skip ends the loop early. The lines after it then put the disc on the right sector at
    // once.
    for (float passed = 0; passed < seconds && !m_IsSkipped; passed += Clock::Get().GetFrameSeconds())
    {
        SetAngle(-Lerp(from, to, SmootherStep(passed / seconds)));
        // exchange lets the end sound start just once, 2.25 seconds before the stop. In a turn of
        // 6 seconds that is after 3.75.
        if (passed >= seconds - SecondsOfEndSound && !std::exchange(isSlowing, true))
        {
            sounds.StopSound();
            sounds.PlayEventSound(SoundEventID::SFX_SpinEnd);
        }
        co_await NextPass();
    }
    // Without the full rounds the angle stays small, however many spins follow.
    m_StartAngle = std::fmod(to, 360.0f);
    SetAngle(-m_StartAngle);
    sounds.StopSound();
    sounds.PlayEventSound(SoundEventID::SFX_Star);
}

void SpinTheWheelView::AddResult(const RewardsData& reward)
{
    m_Won.push_back(reward);
    --m_SpinsAlloted;
    // The page of the newest result: with ten places, result 10 gives 9 / 10 = page 0 and result
    // 11 gives 10 / 10 = page 1. The reward must be in m_Won already, or the subtraction would
    // wrap at 0.
    ShowResults((m_Won.size() - 1) / m_Results.size());
    ShowButtons();
}

// Shows ten results on a page. While the wheel turns, the latest page is visible.
void SpinTheWheelView::ShowResults(std::size_t page)
{
    m_Page = page;
    for (std::size_t i = 0; i < m_Results.size(); ++i)
    {
        // On page 1 with ten places, widget 3 shows result 13. Widgets past the last result are
        // hidden.
        const std::size_t place = page * m_Results.size() + i;
        m_Results[i].Get()->GetGameObject().SetActive(place < m_Won.size());
        if (place < m_Won.size())
            m_Results[i].Get()->UpdateWidget(m_Won[place]);
    }
    SetShown(m_PreviousResults, !m_IsInitiated && page > 0);
    // With 20 results, page 1 is the last one: 2 * 10 isn't below 20.
    SetShown(m_NextResults, !m_IsInitiated && (page + 1) * m_Results.size() < m_Won.size());
    ShowDots();
}

// One for each page, which opens it once the wheel rests.
void SpinTheWheelView::ShowDots()
{
    constexpr Color   Other{ 1, 1, 1, 0.25f };
    // Rounded up: 20 results need 2 pages, 21 need 3, and none need 0.
    const std::size_t pages = (m_Won.size() + m_Results.size() - 1) / m_Results.size();
    while (m_Dots.size() < pages)
    {
        GameObject& dot = m_SampleDot.Get()->Clone(m_SampleDot.Get()->GetParent());
        // m_Dots.size() is read before the new dot is added, so it equals the dot's own page.
        dot.Get<Button>()->onClick.Add(*this, [this, page = m_Dots.size()] { ShowResults(page); });
        m_Dots.emplace_back(&dot);
    }
    for (std::size_t i = 0; i < m_Dots.size(); ++i)
    {
        // Dots from an earlier, longer list are kept for later and hidden. A single page needs no
        // dot.
        SetShown(m_Dots[i], pages > 1 && i < pages);
        m_Dots[i].Get()->Get<Button>()->SetIsInteractable(!m_IsInitiated);
        m_Dots[i].Get()->FindBelow("Dot")->Get<Image>()->SetColor(i == m_Page ? Color(1) : Other);
    }
}

// Also called by swipes, which come at any time.
void SpinTheWheelView::StepResults(int pages)
{
    // Signed, so a step back from page 0 gives -1 and is refused instead of becoming a huge page.
    const int page = static_cast<int>(m_Page) + pages;
    if (!m_IsInitiated && page >= 0 && page * std::ssize(m_Results) < std::ssize(m_Won))
        ShowResults(static_cast<std::size_t>(page));
}

// Takes its arguments by value, because the routine goes on after Begin has returned and must own
// them.
Routine SpinTheWheelView::InitiateWheelSpin(std::vector<RewardsData> rewards, RankedCards cards)
{
    constexpr float SecondsBetween = 1, SecondsWhenSkipped = 0.3f, SecondsOfPrize = 2.5f;

    // The flags and the count are set before ShowResults and ShowButtons, which hide arrows and
    // money according to them. The count comes from the rewards, as the stock may already be
    // empty.
    m_IsInitiated  = true;
    m_IsSkipped    = false;
    m_SpinsAlloted = static_cast<int>(rewards.size());
    m_Won.clear();
    ShowResults(0);
    SetShown(m_RewardsInfo, false);
    ShowButtons();
    for (const RewardsData& reward : rewards)
    {
        // Tested for each reward: a skip ends the current turn and leaves out the later ones. The
        // results still appear singly, 0.3 seconds apart instead of 1.
        if (!m_IsSkipped)
            co_await TurnTo(reward.UID);
        AddResult(reward);
        co_await RealSeconds(m_IsSkipped ? SecondsWhenSkipped : SecondsBetween);
    }
    // A single prize is also shown on its own for 2.5 seconds. The other buttons are still refused
    // during that time.
    if (rewards.size() == 1)
    {
        m_Prize.Get()->UpdateWidget(rewards.front());
        m_Prize.Get()->GetGameObject().SetActive(true);
        co_await RealSeconds(SecondsOfPrize);
        m_Prize.Get()->GetGameObject().SetActive(false);
    }
    // Cleared first, so that the two calls below bring back the arrows, dots and money and read
    // the team's stock again.
    m_IsInitiated = false;
    ShowResults(m_Page);
    ShowButtons();
    // The cards come last, after the wheel is at rest. m_Won stays filled, so OnShow can list the
    // results when the player returns.
    if (!cards.empty())
        GeneratedCardsView::Open(*GetStateMachine(), cards, "PLAYER CARDS");
}

void SpinTheWheelView::OnClickBack()
{
    if (m_IsInitiated)
        return TellToWait();
    // Leaving by this button forgets the results, so the next visit begins with the info on the
    // rewards.
    m_Won.clear();
    AnimatableState::OnClickBack();
}
