#pragma once

#include "engine/Handle.h"
#include "engine/scenes/Component.h"
#include "modes/gallery/MuseumItemsData.h"

#include <vector>

class FPSController;
class GameObject;
class MuseumClickableShowcase;

// The exhibits of the gallery: which ones the player owns or can buy, and which one is nearest.
class MuseumItems : public Component
{
    REFLECTED(MuseumItems);

public:
    // The exhibit in front of the visitor, if the player's level allows a closer look.
    MuseumClickableShowcase* FindNearest() const;
    MuseumClickableShowcase* GetFirstShowcaseItem() const;
    int                      GetPlace(const MuseumClickableShowcase& showcase) const;  // counted from 0

    bool GetCanBuy(const MuseumClickableShowcase& showcase) const;
    // Pays for the exhibit and unlocks it, in one save. False, and nothing changes, if the coins or the level aren't enough.
    bool BuyItem(MuseumClickableShowcase& showcase);

    FPSController& GetVisitor() const { return *m_Visitor.Get(); }

protected:
    void OnStart() override;

private:
    std::vector<Handle<GameObject>> m_Showcases;  // in the order of the items
    Handle<FPSController>           m_Visitor;
};

// A part of the gallery that is closed until the player has reached its level.
class LockedArea : public Component
{
    REFLECTED(LockedArea);

protected:
    void OnStart() override;

private:
    int m_Level = 1;
};
