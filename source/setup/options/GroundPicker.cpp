/*
 * Lets the player choose a ground on a wheel of cards, with rows for time of day and rain, and
 * offers the ways to play there. Initialize comes first, as it sets the host and makes the cards;
 * OnShowStadium then applies the limits of the current match. Each move of the wheel reaches
 * OnCurrentStadiumChange, which sets m_Chosen and redraws the pitch report and the buttons. What
 * the buttons show comes from GetOffers. Renting, buying and videos finish later in callbacks,
 * which carry the ground they were started for.
 */
#include "setup/options/GroundPicker.h"

#include "core/util/Terms.h"
#include "data/tables/GameDataReader.h"
#include "data/tables/PlaceTables.h"
#include "economy/store/PurchaseManager.h"
#include "economy/store/StoreBundle.h"
#include "engine/WhileAlive.h"
#include "engine/reflection/Reflect.h"
#include "engine/scenes/GameObject.h"
#include "engine/time/Scheduler.h"
#include "engine/ui/Button.h"
#include "engine/ui/Icon.h"
#include "engine/ui/Image.h"
#include "engine/ui/Language.h"
#include "engine/ui/Text.h"
#include "engine/ui/Toggle.h"
#include "engine/ui/Ui.h"
#include "setup/options/Costs.h"
#include "setup/options/MatchOptions.h"
#include "setup/options/SetupEvents.h"
#include "setup/options/StadiumInfo.h"
#include "telemetry/AnalyticsEvent.h"
#include "telemetry/ads/VYIronSourceManager.h"
#include "ui/SceneParts.h"
#include "ui/popup/PopupBuilder.h"
#include "ui/widgets/ChoiceRow.h"
#include "ui/widgets/CurrencyIcons.h"
#include "ui/widgets/UICircularList.h"
#include "ui/widgets/UIGenericButton.h"
#include "user/manager/GameManager.h"
#include "user/profile/UserProfile.h"

#include <fmt/format.h>

REFLECT(GroundPicker)
{
    FIELD(m_Row);
    FIELD(m_SampleCard);
    FIELD(m_ComingSoon);
    FIELD(m_TimeOfDay);
    FIELD(m_ChanceOfRain);
    FIELD(m_TimeHint);
    FIELD(m_RainHint);
    FIELD(m_PitchDescriptionText);
    FIELD(m_PitchRows);
    FIELD(m_PlayNow);
    FIELD(m_PlayNowWithAd);
    FIELD(m_Rent);
    FIELD(m_RentForMoney);
    FIELD(m_NoAdsText);
    FIELD(m_BuyForMoney);
    METHOD(OnPlayNow);
    METHOD(OnPlayNowWithAd);
    METHOD(OnRent);
    METHOD(OnRentForMoney);
    METHOD(OnBuyForMoney);
}

namespace
{
constexpr const char* UnlockPlacement = "Stadium_Unlock";

std::string GetMoneyPrice(const std::optional<ItemAttributes>& product)
{
    // Gives an empty text both without a product and without a bundle for it in the store.
    const StoreBundle* bundle = product ? PurchaseManager::Instance().GetStoreBundleItem(product->subType) : nullptr;
    return bundle ? PurchaseManager::Instance().inappPurchaseManager.GetLocalizePriceString(bundle->productID) : "";
}

// With the ground that a question, a video or a purchase was about, whatever the wheel shows when that ends.
void StartOn(GroundPicker& picker, GroundPicker::Host& host, StadiumTags ground, const std::optional<ItemAttributes>& rent,
             bool hidesAds)
{
    // Time and rain go back in unchanged, so only the wheel moves. If the ground is no longer in
    // the list, no match starts.
    if (picker.Show(ground, picker.GetTime(), picker.GetRain()))
        host.Start(rent, hidesAds);
}
}

void GroundPicker::Initialize(Host& host, std::vector<const StadiumData*> grounds)
{
    m_Host    = &host;
    m_Grounds = std::move(grounds);
    for (const StadiumData* ground : m_Grounds)
    {
        GameObject& card = m_SampleCard.Get()->Clone(m_Row.Get()->GetGameObject().FindPath("Items"));
        card.SetName(ToText(ground->stadiumName));
        // Ground, card and box share one index: the first ground has ID 0, the next 1. ShowCards
        // and the wheel's events rely on that.
        card.Get<UICircularListBox>()->listBoxID = static_cast<int>(m_Cards.size());
        card.SetActive(true);
        m_Cards.emplace_back(card.Get<StadiumInfo>());
    }
    m_ComingSoon.Get()->SetAsLastSibling();
    m_TimeOfDay.Get()->SetChosen(0);
    m_ChanceOfRain.Get()->SetChosen(0);
    m_Row.Get()->onCurrentSelectionChange.Add(this, &GroundPicker::OnCurrentStadiumChange);
    m_Row.Get()->onRested.Add(*this, [this] {
        // The ground cards count from 0, so a negative ID is a box without a ground. The wheel may
        // pass it but not stay there, and rolls back to the ground in m_Chosen.
        if (m_Row.Get()->GetCurrentSelectedBox()->listBoxID < 0)
            m_Row.Get()->GoTo(m_Chosen);
    });
    m_TimeOfDay.Get()->onChosen.Add(*this, [this](int) {
        // The cards are drawn for a time of day, so they need an update here. Rain doesn't appear
        // on them, and its listener only passes the change on.
        ShowCards();
        onChanged.Call();
    });
    m_ChanceOfRain.Get()->onChosen.Add(*this, [this](int) { onChanged.Call(); });
}

void GroundPicker::OnShowStadium(const Limits& limits)
{
    // Must come before the cards and buttons are drawn, because GetOffers reads these limits.
    m_Limits = limits;
    m_TimeOfDay.Get()->GetOption(static_cast<int>(StadiumMode::Night)).GetGameObject().SetActive(limits.allowsNight);
    SetAllowsRain(limits.allowsRain);
    for (const char* arrow : { "PreviousGround", "NextGround" })
        GetGameObject().FindPath(arrow)->SetActive(m_Grounds.size() > 1);
    SetShown(m_ComingSoon, !limits.areOpen);
    ShowCards();
    m_Row.Get()->JumpTo(0);
    // Called directly, so that the report and the buttons are redrawn for the new limits even if
    // the wheel already stood at the first ground.
    OnCurrentStadiumChange(0);
    // Has to follow the call above, which switches the buttons: only those that are active now are
    // offered the focus.
    for (const Handle<UIGenericButton>& button : { m_BuyForMoney, m_Rent, m_PlayNowWithAd, m_PlayNow })
        if (button.Get()->GetIsActiveAndEnabled())
            Ui::Get().focus.Offer(button.Get()->GetButton());
}

void GroundPicker::SetAllowsRain(bool allowsRain)
{
    ChoiceRow& rain = *m_ChanceOfRain.Get();
    // Goes back to the first option before the others are locked; otherwise a locked one could
    // stay chosen. The first option itself is never locked.
    if (!allowsRain)
        rain.SetChosen(0);
    for (int option = 1; option < rain.GetCount(); ++option)
        rain.GetOption(option).SetIsInteractable(allowsRain);
    SetWords(m_RainHint, allowsRain ? "" : "From 10 overs");
}

StadiumMode GroundPicker::GetTime() const
{
    return static_cast<StadiumMode>(m_TimeOfDay.Get()->GetChosen());
}

void GroundPicker::SetTime(StadiumMode time)
{
    m_TimeOfDay.Get()->SetChosen(static_cast<int>(time));
}

int GroundPicker::GetRain() const
{
    return m_ChanceOfRain.Get()->GetChosen();
}

bool GroundPicker::Show(StadiumTags ground, StadiumMode time, int rain)
{
    const auto found = std::ranges::find(m_Grounds, ground, &StadiumData::stadiumName);
    // Leaves before anything is changed, so an unknown ground also keeps the time and rain as they
    // were.
    if (found == m_Grounds.end())
        return false;
    m_ChanceOfRain.Get()->SetChosen(rain);
    // Redrawing the cards is needed only for another time of day.
    if (time != GetTime())
    {
        SetTime(time);
        ShowCards();
    }
    // The position in the list is the box's index: the third ground gives 2. m_Chosen isn't set
    // here but follows when the wheel reports its change.
    if (const int index = static_cast<int>(found - m_Grounds.begin()); index != m_Chosen)
        m_Row.Get()->GoTo(index);
    return true;
}

GroundOffers GroundPicker::GetOffers(const StadiumData& ground) const
{
    // Where the grounds are open, there is nothing to sell, and the profile isn't asked.
    if (m_Limits.areOpen)
        return {};
    GroundOffers offers = GetGroundOffers(ground, GameManager::Instance()->GetUserProfile());
    // Without rent for money, a rental that is already paid doesn't count either, so the ground
    // shows its other offers again.
    if (!m_Limits.allowsRentForMoney)
    {
        offers.rentForMoney.reset();
        offers.isPaid = false;
    }
    // A paid ground drops its remaining offers, so no button asks for a second payment.
    return offers.isPaid ? GroundOffers{ .isPaid = true } : offers;
}

void GroundPicker::ShowCards()
{
    SetWords(m_TimeHint, GetTime() == StadiumMode::Night ? "Under the floodlights" : "In daylight");
    for (std::size_t i = 0; i < m_Cards.size(); ++i)
        m_Cards[i].Get()->UpdateUI(*m_Grounds[i], GetTime(), GetOffers(*m_Grounds[i]));
}

void GroundPicker::OnCurrentStadiumChange(int index)
{
    // A negative index comes from the box without a ground and counts as the last ground: with 5
    // grounds, -1 gives 4. So m_Chosen can always be used as an index as long as the list isn't
    // empty.
    m_Chosen = index >= 0 ? index : static_cast<int>(m_Grounds.size()) - 1;
    ShowPitchReport();
    ShowPlayButtons();
    onChanged.Call();
}

void GroundPicker::ShowPitchReport()
{
    constexpr Color Helps{ 0, 1, 0, 1 }, Hinders{ 1, 0, 0, 1 };

    const StadiumData& ground = GetGround();
    SetWords(m_PitchDescriptionText, ground.pitchDescriptionText);
    // The pitch type depends on the ground, so settings are made from default options just to read
    // it.
    const PitchStats* pitch = GameDataReader::Instance().m_pitchData->GetStats(MakeMatchSettings({}, ground).pitchType);
    // Without figures for this type, only the description is updated.
    if (!pitch || pitch->pitchPercentageUiValues.empty())
        return;

    const pitchPercentageUiValue& shown = pitch->pitchPercentageUiValues.front();
    // The rows in m_PitchRows must have this order, swing, spin and bounce, and there may be no
    // more than three of them.
    const int                     percents[]{ shown.swingValue, shown.spinValue, shown.bounceValue };
    for (std::size_t i = 0; i < m_PitchRows.size(); ++i)
    {
        const GameObject& row   = *m_PitchRows[i].Get();
        Icon&             arrow = *row.FindPath("Arrow")->Get<Icon>();
        // The sign goes into the arrow and its colour, the size into the text and the bar: -20
        // gives a red arrow down, "20%" and a bar filled to 0.2.
        arrow.SetIcon(percents[i] >= 1 ? "up" : "down");
        arrow.SetColor(percents[i] >= 1 ? Helps : Hinders);
        row.FindPath("Value")->Get<Text>()->SetText(fmt::format("{}%", std::abs(percents[i])));
        row.FindPath("Bar/Fill")->Get<Image>()->SetFillAmount(static_cast<float>(std::abs(percents[i])) / 100);
    }
}

void GroundPicker::ShowPlayButtons()
{
    const GroundOffers offers = GetOffers(GetGround());
    // Returns null for a hidden button, so the blocks below set up only what is shown. They also
    // depend on it to read an optional price only when there is one.
    const auto         show   = [](const Handle<UIGenericButton>& button, bool isShown) {
        button.Get()->GetGameObject().SetActive(isShown);
        return isShown ? button.Get() : nullptr;
    };
    // Where all grounds are open, this button leads on to the next step instead of into the match,
    // hence the other label.
    if (UIGenericButton* button = show(m_PlayNow, offers.GetIsOpen()))
        m_Limits.areOpen ? button->SetUIButtonType("NEXT", ButtonType::GREEN)
                         : button->SetUIButtonType("PLAY NOW", ButtonType::BLUE);
    if (UIGenericButton* button = show(m_PlayNowWithAd, offers.hasVideo))
        button->SetAdButton("", "PLAY NOW", ButtonType::YELLOW);
    if (UIGenericButton* button = show(m_Rent, offers.rent.has_value()))
        button->SetIconandCountButton("RENT", GetCurrencyOf(*offers.rent), FormatAmount(offers.rent->value),
                                      ButtonType::YELLOW);
    if (UIGenericButton* button = show(m_RentForMoney, offers.rentForMoney.has_value()))
        button->SetUIButtonType(WithNames("RENT {}", { GetMoneyPrice(offers.rentForMoney) }), ButtonType::YELLOW);
    m_NoAdsText.Get()->GetGameObject().SetActive(offers.rentForMoney.has_value());
    if (UIGenericButton* button = show(m_BuyForMoney, offers.buyForMoney.has_value()))
        button->SetUIButtonType(Language::Get().TranslateWords("BUY") + " " + GetMoneyPrice(offers.buyForMoney),
                                ButtonType::YELLOW);

    std::string names;
    // Names other grounds only while the shown one isn't open, as a hint where the player can go
    // without paying.
    for (const StadiumData* ground : m_Grounds)
        if (!offers.GetIsOpen() && GetOffers(*ground).GetIsOpen())
            names += (names.empty() ? "" : ", ") +
                     Language::Get().TranslateWords(GameManager::Instance()->getStadiumName(ground->stadiumName));
    GetGameObject()
        .FindPath("FreeGrounds")
        ->Get<Text>()
        ->SetText(names.empty() ? "" : WithNames("Free grounds: {}", { names }));
}

void GroundPicker::OnPlayNow()
{
    // A ground whose rent was paid with money also hides the ads; nothing is left to charge, so no
    // rent is passed.
    m_Host->Start(std::nullopt, GetOffers(GetGround()).isPaid);
}

void GroundPicker::OnPlayNowWithAd()
{
    // Asked before the video, so that the player doesn't watch one for a match that can't start.
    if (!m_Host->CheckCanStart(std::nullopt))
        return;
    // Kept for the callback, because the wheel may show another ground by the time the video ends.
    const StadiumTags stadium = GetGround().stadiumName;
    SetupEvents::OnStadiumRentBuyClick(stadium, "watch_ad");
    if (!VYIronSourceManager::Instance().isRewardedVideoAvailable(UnlockPlacement))
        return Orvel::UI::PopupBuilder::Reset()
            .SetTitle("No Ads Availble")
            .SetDescription("No ads are available. Please try again after some time.")
            .SetButton("OK")
            .Show();
    // Uses AskForVideo and sends the event itself, since the match start and the two stadium
    // events belong to the same sequence.
    AskForVideo(*this, UnlockPlacement, [this, stadium] {
        StartOn(*this, *m_Host, stadium, std::nullopt, false);
        AnalyticsEvent::Instance().OnWatchAdsCompletedEvent(UnlockPlacement, "1|1");
        SetupEvents::OnStadiumPurchase(stadium, std::nullopt);
        SetupEvents::OnStadiumRentBuyClickResult(stadium, "watch_ad");
    });
}

void GroundPicker::OnRent()
{
    // The button is visible only while this offer exists, which is why the optional is read
    // without a test.
    const ItemAttributes rent = *GetOffers(GetGround()).rent;
    // Too little in the wallet leads to the store's offer, before the host is asked and before any
    // question appears.
    if (!PurchaseManager::Instance().CanPurchase(rent))
        return OfferMissingCurrency(rent);
    if (!m_Host->CheckCanStart(rent))
        return;

    const StadiumTags      stadium = GetGround().stadiumName;
    const std::string_view city    = GetGroundCity(stadium);
    const std::string      price   = fmt::format("{} {}", rent.value, Language::Get().TranslateWords(rent.subType));
    Ask(WithName("RENT {} STADIUM", city),
        WithNames("Rent {} stadium for {} per match?", { Language::Get().TranslateWords(city), price }), "RENT",
        [this, rent, stadium] {
            SetupEvents::OnStadiumRentBuyClick(stadium, "wallet_rent");
            if (!m_Host->CheckCanStart(rent))
                return;  // the balance has changed since the question
            // Nothing is deducted in this method; the rent goes to the host together with the
            // start.
            StartOn(*this, *m_Host, stadium, rent, false);
            SetupEvents::OnStadiumPurchase(stadium, rent);
            SetupEvents::OnStadiumRentBuyClickResult(stadium, "wallet_rent");
        });
}

void GroundPicker::OnRentForMoney()
{
    if (!m_Host->CheckCanStart(std::nullopt))
        return;
    const ItemAttributes   product = *GetOffers(GetGround()).rentForMoney;
    const StadiumTags      stadium = GetGround().stadiumName;
    const std::string_view city    = GetGroundCity(stadium);
    Ask(WithName("RENT {} STADIUM", city),
        WithNames("Rent {} stadium for {} and \nenjoy ad-free experience for one match?",
                  { Language::Get().TranslateWords(city), GetMoneyPrice(product) }),
        "RENT", [this, product, stadium] {
            // The store has taken the payment, so the host gets no rent, but it is told to hide
            // the ads for this match.
            Purchase(product, "rent_noads_iap", [this, stadium] { StartOn(*this, *m_Host, stadium, std::nullopt, true); });
        });
}

void GroundPicker::OnBuyForMoney()
{
    const ItemAttributes   product = *GetOffers(GetGround()).buyForMoney;
    const std::string_view city    = GetGroundCity(GetGround().stadiumName);
    // A bought ground doesn't start a match. Its card and the buttons are drawn again, so that
    // they show the new state.
    const auto             refresh = [this] {
        ShowCards();
        ShowPlayButtons();
    };
    Ask(WithName("BUY {} STADIUM", city),
        WithNames("Buy {} stadium permanently for {}?", { Language::Get().TranslateWords(city), GetMoneyPrice(product) }),
        "BUY", [this, product, refresh] { Purchase(product, "buy_iap", refresh); });
}

void GroundPicker::Ask(const std::string& title, const std::string& question, const char* answer, std::function<void()> onYes)
{
    Orvel::UI::PopupBuilder::Reset()
        .SetTitle(title)
        .SetDescription(question)
        .SetButton(answer, WhileAlive(*this, std::move(onYes)))
        .SetButton("CANCEL")
        .Show();
}

void GroundPicker::Purchase(const ItemAttributes& product, const std::string& action, std::function<void()> onBought)
{
    const StadiumTags stadium = GetGround().stadiumName;
    // Any error text ends the purchase with a popup. Otherwise onBought runs first, and the result
    // is reported after it.
    const auto        onEnd   = [stadium, action, onBought = std::move(onBought)](const auto&, const std::string& error) {
        if (!error.empty())
            return Orvel::UI::PopupBuilder::ShowPurchaseErrorPopup(error);
        onBought();
        SetupEvents::OnStadiumRentBuyClickResult(stadium, action);
    };
    const auto begin = [this, stadium, action, product = product.subType, onEnd] {
        SetupEvents::OnStadiumRentBuyClick(stadium, action);
        PurchaseManager::Instance().PurchaseProduct(product, WhileAlive(*this, onEnd));
    };
    // The question has to disappear before the payment dialog opens. The wait and the store's
    // reply each have their own WhileAlive, because the screen can close during either.
    Scheduler::Get().AfterReal(SecondsToClosePopup, WhileAlive(*this, begin));
}
