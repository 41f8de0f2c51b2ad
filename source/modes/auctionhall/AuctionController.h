#pragma once

#include "core/defines/SceneDefines.h"
#include "engine/Handle.h"
#include "engine/scenes/Component.h"
#include "modes/auction/AuctionFloor.h"

#include <functional>
#include <memory>

// The controller of the auction scene: advances AuctionFloor, saves the auction, plays the auctioneer's voice, and opens the
// screens. It stands on the object with the state machine of these screens.
class AuctionController : public Component
{
    REFLECTED(AuctionController);

public:
    static AuctionController* Instance() { return s_Instance.Get(); }

    // Before the user has chosen a team, this is the auction of the first club.
    AuctionBook&  GetBook();
    AuctionFloor& GetFloor();
    bool          GetHasFloor() const { return m_Floor != nullptr; }

    void ChooseTeam(int team);
    void StartAuction();  // when the retentions are done
    void setGamePaused(bool isPaused);
    void enableFastSpeedGamePlay(bool isFast);
    bool GetIsFast() const { return m_IsFast; }

    void AskForAutoBuy();
    void AskForPoolSkip();
    void AskForRestart();
    void AskForExit();
    // Calls `act` at once if the player has bought the game without adverts, otherwise after a video.
    void AfterVideo(std::function<void()> act);
    void switchToTournament();

protected:
    void OnCreate() override { s_Instance = this; }
    void OnStart() override;
    void OnFrame() override;
    void OnDestroy() override;

private:
    void OnFocusChanged(bool hasFocus);
    void MakeFloor();
    void Open();
    void OnStageChanged();
    void OnSquadComplete();
    void OnCycleEnd();
    void Restart();
    void Leave(Defines::SceneID scene);

    static inline Handle<AuctionController> s_Instance;

    AuctionBook*                  m_Book = nullptr;
    std::unique_ptr<AuctionFloor> m_Floor;
    AuctionFloor::Stage           m_ShownStage = AuctionFloor::Stage::Waiting;
    bool                          m_IsPaused   = false;
    bool                          m_IsFast     = false;
};
