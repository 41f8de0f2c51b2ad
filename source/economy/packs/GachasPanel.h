#pragma once

#include "economy/packs/CardPacks.h"
#include "ui/framework/AbstractResuableUI.h"

class GameObject;

// A popup with the four slots for card packs. Each is empty, closed, unlocking or ready.
class GachasPanel : public AbstractAnimatableResuableUI
{
    REFLECTED(GachasPanel);

protected:
    void OnShow() override;
    void OnFrame() override;
    void OnHardwareBackClick() override { Close(); }

private:
    void CheckGacha();
    void ShowPack(GameObject& slot, Gacha pack) const;
    void OnWait(int slot);
    void OnOpen(int slot);

    std::vector<Handle<GameObject>> m_Slots;

    std::optional<CardPacks> m_Packs;
    std::vector<Gacha>       m_Shown;
    float                    m_SecondsToRefresh = 0;
};
