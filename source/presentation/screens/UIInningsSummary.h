#pragma once

#include "presentation/screens/MatchScreen.h"

class InningsCards;
class Text;

// What a long break looks back on: the end of an innings or of the match, rain, the sessions of a Test.
class UIInningsSummary : public MatchScreen
{
    REFLECTED(UIInningsSummary);

public:
    // Whether it stands between two innings: the studio speaks then.
    static bool GetIsFromStudio();

    void HideNext();       // online it goes on by itself
    void OnButtonClick();  // on: to the result, or to the next innings

protected:
    void Fill(MatchInfo& match) override;

private:
    static void AskForFollowOn(bool isUserAsked);

    Handle<Text>         m_HeaderText;
    Handle<Text>         m_ResultText;
    Handle<InningsCards> m_Innings;
    Handle<GameObject>   m_Next;
    Handle<GameObject>   m_Syncing;  // in its place, online
};
