#pragma once

#include "engine/time/Routine.h"
#include "presentation/screens/MatchScreen.h"

#include <functional>
#include <vector>

class Text;
struct ItemAttributes;

// Lets the computer play some overs or the rest of the innings, for a price or a video. Back leads to the pause screen.
class UIAutoPlay : public MatchScreen
{
    REFLECTED(UIAutoPlay);

public:
    // Options are numbered as in AutoplayEnum.
    void OnAutoplayButtonClick(int option);  // for its price
    void OnButtonClick(int option);          // for a video
    void OnClickBack() override;

protected:
    void OnUpdate() override;
    void Fill(MatchInfo& match) override;

private:
    void    FillOption(const MatchInfo& match, int option) const;
    void    Confirm(const std::string& title, std::function<void()> onAgreed);
    void    ShowWaiting(std::string_view words);  // empty: shows the options
    void    SetIsBackShown(bool isShown) const;
    void    Leave();  // unless it simulates
    Routine WatchVideo(int option, std::string reportedName);
    Routine SimulateSoon(int option, ItemAttributes price, std::string reportedName);

    Handle<Text>                    m_Note;
    std::vector<Handle<GameObject>> m_Options;
    Handle<GameObject>              m_Choice;
    Handle<GameObject>              m_Waiting;
    Handle<Text>                    m_WaitingText;
    Handle<Text>                    m_GemsText;
    bool                            m_IsSimulating = false;
};
