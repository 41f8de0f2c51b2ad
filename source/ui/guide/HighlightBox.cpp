/*
 * Raises a control with a Canvas of its own and puts a frame around it. The frame is shared
 * through s_Box: it is created on first use, moved from object to object, and created again after
 * RemoveHighlightBox has destroyed it.
 */
#include "ui/guide/HighlightBox.h"

#include "engine/resources/Resources.h"
#include "engine/scenes/GameObject.h"
#include "engine/scenes/Template.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/UiRect.h"

namespace
{
constexpr const char* LookPath = "UI/HighlightBox";
constexpr float       Overhang = 10;  // room for the focus ring

Handle<GameObject> s_Box;
}

void Extensions::AddCanvasComponent(GameObject& object, int order)
{
    Canvas& canvas = object.GetOrAdd<Canvas>();
    canvas.SetHasOwnOrder(true);
    canvas.SetOrder(order);
}

void Extensions::RemoveCanvasComponent(GameObject& object)
{
    if (Canvas* canvas = object.Get<Canvas>())
        object.Remove(*canvas);
}

void Extensions::AddHighlightBox(GameObject& object, bool isInside)
{
    if (!s_Box)
        if (const std::shared_ptr<Template> look = Resources::Get().Load<Template>(LookPath))
            s_Box = &look->Instantiate(&object);
    GameObject* box = s_Box.Get();
    if (!box)
        return;
    box->SetParent(&object, false);
    box->SetAsFirstSibling();
    const float reach = isInside ? 0 : Overhang;
    UiRect&     rect  = UiRect::Of(*box);
    rect.FillParent();
    rect.SetIsFree(true);
    // With an overhang of 10 the frame is 20 units wider and higher than the object; inside, it
    // has exactly the object's size.
    rect.SetOffsets({ -reach, -reach }, { reach, reach });
}

void Extensions::RemoveHighlightBox()
{
    if (GameObject* box = s_Box.Get())
        box->Destroy();
}
