#include "ui/SceneParts.h"

#include "engine/scenes/GameObject.h"
#include "engine/ui/Text.h"

void SetWords(const Handle<Text>& label, std::string_view words)
{
    if (Text* text = label.Get())
        text->SetText(words);
}

void SetShown(const Handle<GameObject>& part, bool isShown)
{
    if (GameObject* object = part.Get())
        object->SetActive(isShown);
}
