#pragma once

#include "online/ranked/RankedPlayerPicker.h"
#include "ui/framework/AnimatableState.h"

#include <functional>
#include <string>
#include <vector>

class Image;
class RankedCard;
class Text;

// Shows new cards, five on a page. The pages turn automatically; afterwards the player can look through them. Then he can sell
// cards that the team has twice.
class GeneratedCardsView : public Orvel::UI::AnimatableState
{
    REFLECTED(GeneratedCardsView);

public:
    // `onClose` opens the next screen; without it the player returns to the last one.
    static void Open(IUIStateMachine& menu, RankedCards cards, std::string title, std::function<void()> onClose = {});

    void OnClickBack() override;

protected:
    void OnShow() override;
    void OnHide() override;

private:
    Routine     ShowCards();
    void        ShowPage(std::size_t page, bool isFaceUp);
    void        ShowFace(std::size_t card, std::size_t place);
    void        ShowDots();
    void        Step(int pages);
    void        OnNext();
    void        Leave();
    std::size_t CountPages() const;
    void        ShowControls(bool areShown);

    Handle<Text>                    m_PackName;
    std::vector<Handle<RankedCard>> m_Cards;
    std::vector<Handle<GameObject>> m_Backs;
    Handle<GameObject>              m_SampleDot;
    std::vector<Handle<Image>>      m_Dots;  // one for each page
    Handle<GameObject>              m_PreviousPage;
    Handle<GameObject>              m_NextPage;
    Handle<GameObject>              m_NextButton;
    Handle<Text>                    m_NextLabel;
    Handle<Text>                    m_Reward;

    RankedCards           m_Shown;
    std::string           m_Title;
    std::function<void()> m_OnClose;
    bool                  m_AreDuplicates = false;
    std::size_t           m_Page          = 0;
};
