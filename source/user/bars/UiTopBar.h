#pragma once

#include "core/defines/Wallet.h"
#include "engine/Handle.h"
#include "engine/scenes/Component.h"

#include <string>

class GameObject;
class Image;
class Text;

// The bar at the top of a menu screen. The part TopBar of UI/Bars has everything, WalletBar only the counters. The counters
// update themselves.
class UiTopBar : public Component
{
    REFLECTED(UiTopBar);

public:
    // Sets the badge on the inbox button of every bar.
    static void SetNewMessageCount(int count);

protected:
    void OnEnable() override;
    void OnStart() override;  // the profile may have been loaded later than the bar
    void OnDisable() override;

private:
    void OnWalletChanged(Wallet currency, int balance);
    void OnAccountChanged() { ShowPlayer(0); }
    void ShowPlayer(float countSeconds);
    void ShowXP(int xp) const;
    void ShowMarks();
    void ShowEnergy();

    void OpenStoreTab(const std::string& currency);
    void Open(const std::string& screen);

    static inline int s_NewMessages = 0;

    Handle<Text>       m_PlayerName;
    Handle<Text>       m_PlayerLevel;
    Handle<Text>       m_PlayerXP;
    Handle<Image>      m_LevelFill;
    Handle<Image>      m_LevelTarget;  // behind it: where it is going
    Handle<GameObject> m_SettingsMark;
    Handle<GameObject> m_InboxMark;
    Handle<Text>       m_InboxCount;
    Handle<GameObject> m_Energy;
    int                m_ShownXP = 0;
};
