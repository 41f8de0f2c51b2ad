#pragma once

#include "ui/framework/AbstractResuableUI.h"

#include <array>

class GamePlayController;
struct SeatedPlayer;

namespace Orvel::UI
{
// What a spectator sees over the match: who plays, who is at it now, a choice of cameras, and the way out.
class SpectateView : public AbstractResuableUI
{
    REFLECTED(SpectateView);

public:
    // The match scene of a spectator begins.
    static void Join(GamePlayController& play);

    void AskToLeave();
    void showPopUp(bool enabled, std::string_view text = {});

protected:
    void OnInitialize() override;
    void OnShow() override;
    void OnFrame() override;

private:
    void ShowEnd(std::string_view words);
    void EndSpectate();
    void ChangeCamera();
    void OnClickCamButton(int camera);
    void ShowPlayer(const Handle<Text>& card, const SeatedPlayer* player) const;

    Handle<Text>       m_UserHome, m_UserAway, m_OpponentHome, m_OpponentAway;
    Handle<GameObject> m_Controls;  // while play is in sight
    Handle<GameObject> m_CameraPanel;
    Handle<GameObject> m_PopUp;
    Handle<Text>       m_DescriptionText;
};
}
