#pragma once

#include "engine/Handle.h"
#include "engine/Listeners.h"
#include "engine/scenes/Component.h"
#include "match/umpiring/Review.h"

#include <string_view>
#include <vector>

class Crest;
class Image;
class Text;

// The texts of a player review: the offer with its countdown, the findings row by row, and the result.
class UIDRSSelection : public Component
{
    REFLECTED(UIDRSSelection);

public:
    Listeners<bool> onChosen;  // true: the review is taken

    // The buttons are only shown if the player decides for this side.
    void ShowOffer(int team, int reviewsLeft, bool isPlayersChoice);
    void ShowSecondsLeft(float seconds, float part);
    bool GetIsOfferShown() const;

    void ShowReviewMark(int team);  // over the replay, until Hide

    // Each of these fills the next row, and plays the third umpire's words for it.
    void ShowOriginalCall(bool isOut);
    void ShowPitching(TrackedLine line);
    void ShowImpact(TrackedLine line);
    void ShowWickets(TrackedWickets wickets);

    void ShowResult(bool isRetained);
    void Hide();

protected:
    void OnFrame() override;

private:
    void OnTake() { onChosen.Call(true); }
    void OnCancel() { onChosen.Call(false); }
    void UpdateDetailReviewUI(std::string_view heading, std::string_view finding, Color color);

    Handle<GameObject> m_PanelDRSReplay;
    Handle<GameObject> m_Choices;
    Handle<Crest>      m_Flag;
    Handle<Text>       m_TeamNameText;
    Handle<Text>       m_ReviewRemain;
    Handle<Text>       m_TimerText;
    Handle<Image>      m_TimerBar;

    Handle<GameObject>              m_ReviewMark;
    Handle<Text>                    m_DrsTeamName;
    Handle<GameObject>              m_PanelDRSInDetailReview;
    std::vector<Handle<GameObject>> m_Findings;
    Handle<Image>                   m_baseImage;
    Handle<Image>                   m_ReviewResult;
    Handle<Text>                    m_ReviewResultText;

    Color m_EdgeReviewRetainedColor;  // also for findings in favour of the batsman
    Color m_EdgeReviewLostColor;
    Color m_UmpireCallColor;

    std::size_t m_iCurrentDRSState = 0;  // the next row
    float       m_SecondsOffered   = 0;
};
