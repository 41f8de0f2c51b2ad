#pragma once

#include "core/defines/ItemAttributes.h"
#include "core/defines/ManagerTypes.h"
#include "engine/Handle.h"
#include "engine/Listeners.h"
#include "engine/scenes/Component.h"
#include "setup/options/Grounds.h"

#include <functional>
#include <optional>
#include <string>
#include <vector>

class ChoiceRow;
class GameObject;
class StadiumInfo;
class Text;
class UICircularListPositionCtrl;
class UIGenericButton;
struct StadiumData;

// The second page of the match settings: ground, time of day and rain, and the buttons that start the match. A locked ground is
// rented, bought or opened by a video here.
class GroundPicker : public Component
{
    REFLECTED(GroundPicker);

public:
    // The screen that holds the page.
    class Host
    {
    public:
        virtual ~Host() = default;

        // Whether the match can start if this rent is added to its price. If not, the player was told why.
        virtual bool CheckCanStart(const std::optional<ItemAttributes>& rent)        = 0;
        virtual void Start(const std::optional<ItemAttributes>& rent, bool hidesAds) = 0;  // also pays the rent
    };

    struct Limits
    {
        bool allowsNight        = true;
        bool allowsRain         = true;
        bool allowsRentForMoney = true;
        bool areOpen            = false;  // online, where grounds are free
    };

    Listeners<> onChanged;  // when the ground, time of day or rain has changed

    void Initialize(Host& host, std::vector<const StadiumData*> grounds);
    void OnShowStadium(const Limits& limits);  // starts with the first ground of the day
    void SetAllowsRain(bool allowsRain);

    const StadiumData& GetGround() const { return *m_Grounds[static_cast<std::size_t>(m_Chosen)]; }
    StadiumMode        GetTime() const;
    void               SetTime(StadiumMode time);
    int                GetRain() const;

    [[nodiscard]] bool Show(StadiumTags ground, StadiumMode time, int rain);  // false: it isn't in the list

private:
    GroundOffers GetOffers(const StadiumData& ground) const;
    void         ShowCards();
    void         OnCurrentStadiumChange(int index);
    void         ShowPitchReport();
    void         ShowPlayButtons();

    void OnPlayNow();
    void OnPlayNowWithAd();
    void OnRent();
    void OnRentForMoney();
    void OnBuyForMoney();
    void Ask(const std::string& title, const std::string& question, const char* answer, std::function<void()> onYes);
    void Purchase(const ItemAttributes& product, const std::string& action, std::function<void()> onBought);

    Handle<UICircularListPositionCtrl> m_Row;
    Handle<GameObject>                 m_SampleCard;
    Handle<GameObject>                 m_ComingSoon;  // the last card, which can't be selected
    Handle<ChoiceRow>                  m_TimeOfDay;
    Handle<ChoiceRow>                  m_ChanceOfRain;
    Handle<Text>                       m_TimeHint;
    Handle<Text>                       m_RainHint;
    Handle<Text>                       m_PitchDescriptionText;
    std::vector<Handle<GameObject>>    m_PitchRows;  // swing, spin, bounce
    Handle<UIGenericButton>            m_PlayNow;
    Handle<UIGenericButton>            m_PlayNowWithAd;
    Handle<UIGenericButton>            m_Rent;
    Handle<UIGenericButton>            m_RentForMoney;
    Handle<Text>                       m_NoAdsText;
    Handle<UIGenericButton>            m_BuyForMoney;

    Host*                            m_Host = nullptr;  // an ancestor, so it outlives this
    Limits                           m_Limits;
    std::vector<const StadiumData*>  m_Grounds;
    std::vector<Handle<StadiumInfo>> m_Cards;
    int                              m_Chosen = 0;
};
