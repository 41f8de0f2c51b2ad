#pragma once

#include "online/ranked/RankedPlayerPicker.h"
#include "ui/framework/AnimatableState.h"

#include <string>
#include <vector>

class InputField;
class PlayerShopWidget;
class Text;

// The shop for single players, for real money
class PlayerShopView : public Orvel::UI::AnimatableState
{
    REFLECTED(PlayerShopView);

protected:
    void OnInitialize() override;
    void OnShow() override;

private:
    void UpdateCards(std::size_t animated);
    void OnSearch();  // or returns to the players on offer
    void ShowFound(const std::string& name);
    void Buy(const RankedPlayerDatum& card);

    Handle<PlayerShopWidget>              m_SampleCard;
    Handle<GameObject>                    m_Cards;
    Handle<InputField>                    m_InputField;
    Handle<Text>                          m_SearchLabel;
    std::vector<Handle<PlayerShopWidget>> m_Widgets;
    RankedCards                           m_Found;  // the result of the last search; empty: the offers are shown
};

// A tolerant search: the letters must occur in this order, but each wrong letter only costs one that was found before it.
bool GetContainsLoosely(std::string_view text, std::string_view wanted);
