#include "ui/widgets/CustomScrollRect.h"

#include "engine/reflection/Reflect.h"
#include "engine/scenes/GameObject.h"

REFLECT(CustomScrollRect)
{
    Base<Carousel>();
}

void CustomScrollRect::FitItems(const std::vector<GameObject*>& items)
{
    GameObject* group = m_Items.Get();
    if (!group)
        return;
    for (GameObject* old : group->GetChildren())
        old->SetActive(false);
    for (GameObject* item : items)
    {
        item->SetParent(group, false);
        item->SetAsLastSibling();
        item->SetActive(true);
    }
    JumpTo(0);
}
