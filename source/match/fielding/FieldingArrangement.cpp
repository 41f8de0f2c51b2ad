#include "match/fielding/FieldingArrangement.h"

#include "engine/reflection/Reflect.h"
#include "engine/scenes/GameObject.h"
#include "engine/ui/Text.h"
#include "engine/ui/UiRect.h"
#include "match/ball/Ball.h"
#include "match/batting/BatsmanController.h"
#include "match/fielding/FielderController.h"
#include "match/fielding/FieldingManager.h"
#include "match/fielding/PresetFieldingArrangement.h"
#include "match/fielding/StumpsGuard.h"
#include "match/gameplay/GamePlayController.h"

REFLECT(FieldingArrangement)
{
    FIELD(m_Dots);
    FIELD(m_Choices);
    FIELD(m_FieldText);
}

void FieldingArrangement::OnFrame()
{
    const GamePlayController* play  = GamePlayController::Instance();
    const FieldingManager*    side  = play ? play->GetFieldingManager() : nullptr;
    const auto*               field = play ? play->GetPresetFieldingArrangement() : nullptr;
    if (!side || !field || !m_Dots)
        return;

    std::size_t dot = 0;
    for (const FielderController* fielder : side->GetFielders())
        Show(dot++, &fielder->GetGameObject());
    for (const bool isAtKeepersEnd : { false, true })
        if (const StumpsGuard* guard = side->GetGuard(isAtKeepersEnd))
            Show(dot++, &guard->GetBody().GetOwner());
    if (const BatsmanController* batsmen = play->GetBatsmanController())
        for (const GameObject* batsman :
             { batsmen->GetOnStrikeBatsmanGameobject(), batsmen->GetOnNonStrikeBatsmanGameobject() })
            Show(dot++, batsman);
    const Ball* ball = play->GetBallController();
    Show(dot, ball && ball->GetIsBallReleased() ? &ball->GetGameObject() : nullptr);

    if (Text* text = m_FieldText.Get())
        text->SetText(field->GetCanBeSet() ? GetFieldName(field->GetFieldingMode(), field->GetFieldingType()) : "");
    if (GameObject* choices = m_Choices.Get())
        choices->SetActive(field->GetCanBeSet());
}

void FieldingArrangement::Show(std::size_t dot, const GameObject* object)
{
    constexpr float UnitsPerMetre = 1.72f;

    GameObject* shown = m_Dots.Get()->GetChild(dot);
    if (!shown)
        return;
    shown->SetActive(object != nullptr);
    if (!object)
        return;
    const Vector3 place = object->GetTransform().GetPosition();
    UiRect::Of(*shown).SetPosition(Vector2(place.x, place.z) * UnitsPerMetre);
}
