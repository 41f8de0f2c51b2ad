#pragma once

#include "ui/framework/AbstractResuableUI.h"

#include <array>

class Control;
class GamePlayController;
class MPTimerCard;
struct SeatedPlayer;

namespace Orvel::UI
{
// The interface of a spectator: the players, whose turn it is, a choice of cameras, and the exit button.
class SpectateView : public AbstractResuableUI
{
    REFLECTED(SpectateView);

public:
    // Call it when the match scene of a spectator starts.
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
    void ShowPlayers();

    std::vector<Handle<MPTimerCard>> m_Cards;  // in the order of the seats

    Handle<GameObject> m_Controls;  // visible during play
    Handle<GameObject> m_Exit;      // visible over score cards
    Handle<Control>    m_Camera;    // opens the panel
    Handle<GameObject> m_CameraPanel;
    Handle<GameObject> m_PopUp;
    Handle<Text>       m_DescriptionText;
};
}
