#include "modes/gallery/Showcase.h"

#include "core/util/Turning.h"
#include "engine/drawing/Drawable.h"
#include "engine/drawing/Material.h"
#include "engine/reflection/Reflect.h"
#include "engine/scenes/GameObject.h"
#include "engine/ui/Text.h"
#include "ui/SceneParts.h"
#include "user/manager/GameManager.h"
#include "user/profile/UserProfile.h"

#include <fmt/format.h>

REFLECT(MuseumItem)
{
    FIELD(price);
    FIELD(requiredLevel);
    FIELD(title);
    FIELD(description);
}

REFLECT(MuseumClickableShowcase)
{
    FIELD(m_Item);
    FIELD(m_ObservationPoint);
    FIELD(m_LockedIcon);
    FIELD(m_LevelText);
    FIELD(m_LockedTexture);
    FIELD(m_UpCamOnPopup);
}

void MuseumClickableShowcase::SetItem(const MuseumItem& item, bool isLocked)
{
    m_MuseumItem = item;
    m_IsLocked   = isLocked;
    SetShown(m_LockedIcon, isLocked);
    const bool isTooEarly = GameManager::Instance()->GetUserProfile().playerLevel < item.requiredLevel;
    SetWords(m_LevelText, isTooEarly ? fmt::format("Level {}", item.requiredLevel) : "");

    if (m_OwnLook.empty())
        for (Drawable* part : m_Item.Get()->GetAllBelow<Drawable>(true))
            m_OwnLook.push_back({ part, part->GetSharedMaterials() });
    for (const Look& look : m_OwnLook)
        if (Drawable* part = look.part.Get())
            part->SetSharedMaterials(isLocked ? std::vector(look.materials.size(), m_LockedTexture) : look.materials);
}

void MuseumClickableShowcase::SetIsTurning(bool isTurning)
{
    m_Item.Get()->Get<AxisRotator>()->SetEnabled(isTurning);
    if (!isTurning)
        m_Item.Get()->GetTransform().SetLocalRotation(NoRotation);
}
