#pragma once

#include "match/gameplay/Stages.h"
#include "presentation/screens/MatchScreen.h"

#include <optional>
#include <vector>

class Control;
class RewardList;
class Text;
class UIGenericButton;

// The end of a challenge: its stars and rewards, or an offer of better gear from the store.
class UIChallengeResultScreen : public MatchScreen
{
    REFLECTED(UIChallengeResultScreen);

public:
    void OnClickBack() override { OnNextButtonClicked(); }

protected:
    void OnInitialize() override;
    void Fill(MatchInfo& match) override;

private:
    Routine AnimateStars(int stars);
    void    ShowRecommendation();
    void    BuyProduct();
    void    OnNextButtonClicked();  // to the map

    Handle<Text>                    m_Title;
    Handle<Text>                    m_ChallengeName;
    Handle<Text>                    m_Shortfall;  // after a failure, how close it was
    Handle<GameObject>              m_ChallengeCompletedRoot;
    Handle<GameObject>              m_ChallengeFailedRoot;
    Handle<GameObject>              m_ChallengeFailWithoutProducts;
    std::vector<Handle<GameObject>> m_StarsOnCompleteScreen;  // the lit ones
    Handle<RewardList>              m_Rewards;
    Handle<Text>                    m_ProductName;
    Handle<RewardList>              m_ProductItems;
    Handle<UIGenericButton>         m_BuyButton;
    Handle<Control>                 m_NextButton;

    std::optional<Resume> m_Resume;  // set while the match waits for this screen; an advert comes next
    int                   m_Product = -1;
};
