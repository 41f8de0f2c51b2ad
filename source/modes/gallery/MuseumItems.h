#pragma once

#include "engine/Handle.h"
#include "engine/scenes/Component.h"
#include "modes/gallery/MuseumItemsData.h"

#include <vector>

class FPSController;
class GameObject;
class MuseumClickableShowcase;

// The exhibits of the gallery: which of them the player owns, can buy, and stands before.
class MuseumItems : public Component
{
    REFLECTED(MuseumItems);

public:
    // The one before which the visitor stands, if his level allows a closer look.
    MuseumClickableShowcase* FindNearest() const;
    MuseumClickableShowcase* GetFirstShowcaseItem() const;
    int                      GetPlace(const MuseumClickableShowcase& showcase) const;  // counted from 0

    bool GetCanBuy(const MuseumClickableShowcase& showcase) const;
    // Pays and unlocks it, in one save. False, and nothing changes, if the coins or the level fall short.
    bool BuyItem(MuseumClickableShowcase& showcase);

    FPSController& GetVisitor() const { return *m_Visitor.Get(); }

protected:
    void OnStart() override;

private:
    std::vector<Handle<GameObject>> m_Showcases;  // in the order of the items
    Handle<FPSController>           m_Visitor;
};

// Closed off until the player has reached its level.
class LockedArea : public Component
{
    REFLECTED(LockedArea);

protected:
    void OnStart() override;

private:
    int m_Level = 1;
};
