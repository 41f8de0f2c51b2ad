#pragma once

#include "economy/packs/CardPacks.h"
#include "ui/framework/AbstractResuableUI.h"

class Button;
class GameObject;

// A popup with the four slots for card packs. Each is empty, closed, unlocking or ready.
class GachasPanel : public AbstractAnimatableResuableUI
{
    REFLECTED(GachasPanel);

public:
    // Guides a new player to his first pack. `onClosed` may take the goods of packs that were opened here.
    static void Open(std::function<void()> onClosed);

protected:
    void OnShow() override;
    void OnHide() override;
    void OnFrame() override;
    void OnHardwareBackClick() override { Close(); }

private:
    void CheckGacha();
    void CheckFTUE();
    void ShowPack(GameObject& slot, Gacha pack) const;
    void OnWait(int slot);
    void OnOpen(int slot);

    std::vector<Handle<GameObject>> m_Slots;
    Handle<Button>                  m_ClosePacks;

    std::optional<CardPacks> m_Packs;
    std::vector<Gacha>       m_Shown;
    float                    m_SecondsToRefresh = 0;
    std::function<void()>    m_OnClosed;
};
