/*
 * Builds a simple look in code for a view whose object has no children. GivePlainLook makes a
 * column with a background and a title, then walks through the reflected fields of the view. For
 * each empty reference, FillHandle makes candidate objects and lets the reflected setter decide
 * whether one of their components fits.
 */
#include "ui/framework/PlainLook.h"

#include "engine/reflection/Type.h"
#include "engine/scenes/GameObject.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/LayoutGroup.h"
#include "engine/ui/Text.h"
#include "ui/widgets/UIGenericButton.h"

namespace
{
constexpr float Margin       = 40;
constexpr float ButtonHeight = 88;

void AddWords(GameObject& object, const std::string& words)
{
    Text& text = object.Add<Text>();
    text.SetText(words);
    // Otherwise the label could catch the clicks meant for its button.
    text.SetTakesHits(false);
}

void MakeText(GameObject& object, const std::string& name)
{
    AddWords(object, name);
}

void MakeButton(GameObject& object, const std::string& name)
{
    object.Add<Image>().SetLook("ButtonBlue");
    object.Add<Button>();
    UiRect::Of(object).SetSize({ 4 * ButtonHeight, ButtonHeight });
    AddWords(GameObject::Create("Label", &object), name);
    object.Add<UIGenericButton>();
}

void MakeImage(GameObject& object, const std::string& /*name*/)
{
    Image& image = object.Add<Image>();
    image.SetLook("Inset");
    image.SetTakesHits(false);
    UiRect::Of(object).SetSize({ ButtonHeight, ButtonHeight });
}

// The object for the field m_TextTitle is called TextTitle.
std::string GetObjectName(const Field& field)
{
    // For example, movingPart becomes MovingPart. The cast to unsigned char is needed because
    // toupper is undefined for negative values.
    std::string name = field.name.starts_with("m_") ? field.name.substr(2) : field.name;
    name[0]          = static_cast<char>(std::toupper(static_cast<unsigned char>(name[0])));
    return name;
}

// Tries a text, a button and an image, until one has the type that the handle needs.
void FillHandle(const Field& field, void* handle, GameObject& panel)
{
    const std::string name = GetObjectName(field);
    for (const auto make : { MakeText, MakeButton, MakeImage })
    {
        GameObject& object = GameObject::Create(name, &panel);
        make(object, name);
        // The setter returns false for a component of the wrong type. For a Button handle, the
        // text object fails and is destroyed, then the Button of the second object fits. If no
        // candidate fits, the handle stays empty.
        for (const std::unique_ptr<Component>& component : object.GetComponents())
            if (field.type->GetReference().set(handle, component.get()))
                return;
        object.Destroy();
    }
}
}

void GivePlainLook(Component& view)
{
    GameObject& object = view.GetGameObject();
    if (object.GetChildCount() > 0)
        return;

    UiRect::Of(object).FillParent();
    GameObject&  panel = GameObject::Create("Panel", &object);
    StackLayout& stack = panel.Add<StackLayout>();
    stack.SetDirection(StackLayout::Direction::Column);
    stack.SetSpacing(Margin / 2);
    GameObject& back = GameObject::Create("Back", &panel);
    back.Add<Image>().SetLook("Panel");
    // Taken out of the column, the background fills the panel instead of using a row, and reaches
    // 40 units past it on each side.
    UiRect::Of(back).SetIsFree(true);
    UiRect::Of(back).FillParent();
    UiRect::Of(back).SetOffsets({ -Margin, -Margin }, { Margin, Margin });
    AddWords(GameObject::Create("Title", &panel), object.GetName());

    // The address of the complete object, which can differ from that of its Component part if the
    // view has several base classes.
    void* owner = dynamic_cast<void*>(&view);
    for (const Field& field : view.GetType().GetFields())
        if (field.type->GetKind() == Type::Kind::Reference && !field.type->GetReference().get(field.In(owner)))
            FillHandle(field, field.In(owner), panel);
}
