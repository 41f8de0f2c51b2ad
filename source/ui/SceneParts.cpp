/*
 * Small helpers that change texts and objects of a scene through handles, and a short pop of a
 * text's scale.
 */
#include "ui/SceneParts.h"

#include "engine/scenes/GameObject.h"
#include "engine/scenes/Transform.h"
#include "engine/time/Tweens.h"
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

void PopWords(Text& words)
{
    constexpr float PopScale = 1.3f, SecondsEachWay = 1;
    Transform&      shape = words.GetTransform();
    // Goes from 1 to 1.3 and back in two seconds. A start halfway, at 1.1 for example, would take
    // 1.1 as the scale to return to, so the text would stay too large.
    if (shape.GetLocalScale() == Vector3(1))
        Tweens::Get().Start({ shape,
                              &Transform::GetLocalScale,
                              &Transform::SetLocalScale,
                              Vector3(PopScale),
                              SecondsEachWay,
                              { .loops = 2, .loop = TweenOptions::Loop::BackAndForth } });
}
