/*
 * On creation in developer mode, loads the template named by m_File and instantiates it for its
 * own object; otherwise nothing is loaded.
 */
#include "tools/menu/DeveloperPart.h"

#include "core/settings/DeveloperMode.h"
#include "engine/reflection/Reflect.h"
#include "engine/resources/Resources.h"
#include "engine/scenes/GameObject.h"
#include "engine/scenes/Template.h"

REFLECT(DeveloperPart)
{
    FIELD(m_File);
}

void DeveloperPart::OnCreate()
{
    if (const auto part = DeveloperMode::isOn ? Resources::Get().Load<Template>(m_File) : nullptr)
        part->Instantiate(&GetGameObject());
}
