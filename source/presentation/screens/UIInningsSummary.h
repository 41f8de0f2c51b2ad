#pragma once

#include "presentation/screens/MatchScreen.h"

class InningsCards;
class Text;

// The summary in a long break: after an innings or the match, during rain, or between the sessions of a Test.
class UIInningsSummary : public MatchScreen
{
    REFLECTED(UIInningsSummary);

public:
    // Whether it is shown between two innings, when the commentary comes from the studio.
    static bool GetIsFromStudio();

    void HideNext();       // online it continues automatically
    void OnButtonClick();  // to the result, or to the next innings

protected:
    void Fill(MatchInfo& match) override;

private:
    static void AskForFollowOn(bool isUserAsked);

    Handle<Text>         m_HeaderText;
    Handle<Text>         m_ResultText;
    Handle<InningsCards> m_Innings;
    Handle<GameObject>   m_Next;
    Handle<GameObject>   m_Syncing;  // shown in place of the button online
};
