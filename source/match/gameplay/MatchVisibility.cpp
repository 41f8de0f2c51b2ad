/*
 * Collects who wants which parts of the scene hidden and applies the sum of these wishes. Each
 * change of the requests or attachments ends in Update, which first gives back the renderers it
 * took and then hides again what is still asked for. Models lose their renderers, attached HUD
 * objects are deactivated, and other classes learn of it through onChanged and ask GetIsHidden.
 */
#include "match/gameplay/MatchVisibility.h"

#include "engine/drawing/Drawable.h"
#include "engine/scenes/GameObject.h"
#include "match/batting/BatsmanController.h"
#include "match/bowling/BowlerController.h"
#include "match/bowling/PitchCursor.h"
#include "match/fielding/FielderController.h"
#include "match/fielding/FieldingManager.h"
#include "match/fielding/KeeperController.h"
#include "match/gameplay/GamePlayController.h"
#include "match/umpiring/UmpireController.h"

void MatchVisibility::Hide(const Object& requester, Sight parts)
{
    // One request for each requester: whoever hid the score bar and then asks for the field map
    // gets the score bar back, unless somebody else hides it.
    std::erase_if(m_Requests, [&](const Request& request) { return request.requester == requester.GetId(); });
    if (parts != Sight::None)
        m_Requests.push_back({ requester.GetId(), parts });
    Update();
}

void MatchVisibility::RestoreAll()
{
    if (m_Requests.empty())
        return;
    m_Requests.clear();
    Update();
}

void MatchVisibility::Attach(Sight part, GameObject& object)
{
    // The update deactivates the object at once if its part is already hidden.
    m_Attachments.push_back({ part, &object });
    Update();
}

bool MatchVisibility::GetIsHidden(Sight anyOf) const
{
    // One common bit is enough: Batsmen counts as hidden even if only the striker is.
    return std::ranges::any_of(m_Requests, [anyOf](const Request& request) {
        return (static_cast<unsigned>(request.parts) & static_cast<unsigned>(anyOf)) != 0;
    });
}

void MatchVisibility::Update()
{
    // The striker or the close fielders may have changed since the last request, so the models to hide are found again.
    for (const Handle<Component>& renderer : std::exchange(m_HiddenRenderers, {}))
        if (renderer)
            renderer.Get()->SetEnabled(true);
    // Must follow the loop above, because HideModel only notes renderers that are enabled. One
    // still switched off would be missing from the new list and never come back.
    HideModels();

    for (Attachment& attachment : m_Attachments)
    {
        GameObject* object   = attachment.object.Get();
        const bool  isHidden = GetIsHidden(attachment.part);
        // An object that is already inactive when its part is hidden isn't marked as held, so it
        // isn't activated later against the will of whoever switched it off.
        if (!object || !(isHidden ? object->GetIsActive() : attachment.isHeld))
            continue;
        attachment.isHeld = isHidden;
        object->SetActive(!isHidden);
    }
    onChanged.Call();
}

void MatchVisibility::HideModels()
{
    const auto getObject = [](const Component* actor) { return actor ? &actor->GetGameObject() : nullptr; };
    HideModel(Sight::Bowler, getObject(m_Play.GetBowlerController()));
    HideModel(Sight::Keeper, getObject(m_Play.GetKeeperController()));
    HideModel(Sight::Umpires, getObject(m_Play.GetUmpireController()));
    HideModel(Sight::PitchCursor, getObject(m_Play.GetPitchCursor()));
    if (const BatsmanController* batsmen = m_Play.GetBatsmanController())
    {
        HideModel(Sight::Striker, batsmen->GetOnStrikeBatsmanGameobject());
        HideModel(Sight::NonStriker, batsmen->GetOnNonStrikeBatsmanGameobject());
    }
    if (const FieldingManager* side = m_Play.GetFieldingManager())
        for (const FielderController* fielder : side->GetFielders())
        {
            // His initial place decides, so he stays in the same group while he runs after the
            // ball.
            const FielderType place   = fielder->GetInitialFielderType();
            const bool        isClose = place == FielderType::ShortLeg || place == FielderType::SillyPoint;
            HideModel(isClose ? Sight::CloseFielders : Sight::OtherFielders, getObject(fielder));
        }
}

void MatchVisibility::HideModel(Sight part, const GameObject* model)
{
    if (!model || !GetIsHidden(part))
        return;
    // Renderers that are already off are left out, so that Update doesn't switch them on later.
    for (Drawable* renderer : model->GetAllBelow<Drawable>(true))
        if (renderer->GetIsEnabled())
        {
            renderer->SetEnabled(false);
            m_HiddenRenderers.emplace_back(renderer);
        }
}
