#pragma once

#include "engine/Handle.h"
#include "engine/scenes/Component.h"
#include "modes/gallery/MuseumItemsData.h"

#include <memory>
#include <vector>

class Drawable;
class GameObject;
class Material;
class Text;

// One exhibit. Until the player owns it, only its outline is visible.
class MuseumClickableShowcase : public Component
{
    REFLECTED(MuseumClickableShowcase);

public:
    void SetItem(const MuseumItem& item, bool isLocked);
    void SetIsTurning(bool isTurning);  // turns it slowly; at the end it stands as before

    const MuseumItem& GetMuseumItem() const { return m_MuseumItem; }
    bool              GetIsLocked() const { return m_IsLocked; }
    GameObject&       GetItem() const { return *m_Item.Get(); }
    GameObject&       GetObservationPoint() const { return *m_ObservationPoint.Get(); }
    bool              GetLooksUp() const { return m_UpCamOnPopup; }

private:
    struct Look
    {
        Handle<Drawable>                       part;
        std::vector<std::shared_ptr<Material>> materials;
    };

    Handle<GameObject>        m_Item;
    Handle<GameObject>        m_ObservationPoint;
    Handle<GameObject>        m_LockedIcon;
    Handle<Text>              m_LevelText;  // the level that the player still lacks for it
    std::shared_ptr<Material> m_LockedTexture;
    bool                      m_UpCamOnPopup = false;

    MuseumItem        m_MuseumItem;
    bool              m_IsLocked = true;
    std::vector<Look> m_OwnLook;
};
