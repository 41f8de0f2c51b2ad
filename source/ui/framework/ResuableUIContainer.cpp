/*
 * Creates, shows, hides and destroys overlays, which it finds by name in one table. The static
 * calls go through Instance to a single component that outlives scenes. Showing an overlay looks
 * it up or makes it, puts it on the right canvas, and records its name in the set of shown ones;
 * hiding removes the name and may destroy the overlay. When a scene is unloaded, the table, the
 * set, the state machine and the scene canvas are all cleared of what belonged to it.
 */
#include "ui/framework/ResuableUIContainer.h"

#include "engine/Log.h"
#include "engine/reflection/Reflect.h"
#include "engine/resources/Resources.h"
#include "engine/scenes/GameObject.h"
#include "engine/scenes/Scenes.h"
#include "engine/scenes/Template.h"
#include "engine/time/Routine.h"
#include "engine/ui/Canvas.h"
#include "ui/framework/AbstractResuableUI.h"
#include "ui/framework/AnimatableUIComponentController.h"
#include "ui/framework/PlainLook.h"

REFLECT(ResuableUIContainer)
{}

namespace
{
constexpr int   SceneCanvasOrder   = 600;
constexpr int   ProjectCanvasOrder = 1000;
constexpr float SecondsToSayBye    = 2;  // time for its closing animation

GameObject& CreateCanvas(std::string_view name, int order)
{
    GameObject& object = GameObject::Create(name);
    object.SetLayer(UiLayer);
    object.Add<Canvas>().SetOrder(order);
    return object;
}
}

ResuableUIContainer& ResuableUIContainer::Instance()
{
    // The handle is empty before the first use, and again if the object was destroyed; then a new
    // container is made.
    if (!s_Instance)
    {
        GameObject& canvas = CreateCanvas("Resuable_UI_Project_Canvas", ProjectCanvasOrder);
        canvas.KeepAcrossScenes();
        s_Instance = &canvas.Add<ResuableUIContainer>();
    }
    return *s_Instance.Get();
}

void ResuableUIContainer::OnCreate()
{
    Scenes::Get().onUnloaded.Add(this, &ResuableUIContainer::OnSceneUnloaded);
    Scenes::Get().onLoaded.Add(this, &ResuableUIContainer::OnSceneLoaded);
    // The first use can come after the current scene was loaded, so its overlays are collected
    // here without waiting for onLoaded.
    StartRoutine(CollectPlaced());
}

void ResuableUIContainer::CreateInstance(IUIStateMachine& machine)
{
    ResuableUIContainer& container = Instance();
    // A later machine is ignored until OnSceneUnloaded empties the handle.
    if (!container.m_StateMachine)
        container.m_StateMachine = &machine;
}

void ResuableUIContainer::OnSceneLoaded(const std::string& /*scene*/)
{
    StartRoutine(CollectPlaced());
}

// Finds overlays that are part of the scene, after its components have started.
Routine ResuableUIContainer::CollectPlaced()
{
    co_await NextPass();
    const Scene* scene = Scenes::Get().GetActive();
    if (!scene)
        co_return;
    for (GameObject* root : scene->GetRoots())
        if (root->GetLayer() == UiLayer)
            for (AbstractResuableUI* overlay : root->GetAllBelow<AbstractResuableUI>(true))
                if (Handle<AbstractResuableUI>& known = m_ResuableUITable[overlay->GetGameObject().GetName()]; !known)
                {
                    known = overlay;
                    overlay->Init(m_StateMachine.Get());
                }
}

AbstractResuableUI* ResuableUIContainer::Find(const Type& type)
{
    const auto known = m_ResuableUITable.find(type.GetName());
    // The type is checked because CollectPlaced stores overlays by object name, and an object can
    // carry the name of another class.
    if (known != m_ResuableUITable.end() && known->second && known->second.Get()->GetType().GetIsA(type))
        return known->second.Get();

    AbstractResuableUI* overlay = Make(type);
    if (!overlay)
        return nullptr;
    overlay->GetGameObject().SetActive(false);
    // Stored before Init, so that a request for the same class from within Init finds this overlay
    // instead of making a second one.
    m_ResuableUITable[type.GetName()] = overlay;
    // Make puts every new overlay on the scene canvas. This moves those that may outlive the
    // scene.
    GiveCanvas(*overlay);
    overlay->Init(m_StateMachine.Get());
    return overlay;
}

AbstractResuableUI* ResuableUIContainer::Make(const Type& type)
{
    const std::string path = "UI/Resuable/" + type.GetName();
    if (Resources::Get().GetExists(path + ".scene"))
        if (const std::shared_ptr<Template> look = Resources::Get().Load<Template>(path))
            return look->Instantiate(&GetSceneCanvas()).Get<AbstractResuableUI>();

    GameObject&         object  = GameObject::Create(type.GetName(), &GetSceneCanvas());
    // Null if the type isn't an overlay. The new object is then destroyed, and the callers get
    // null too.
    AbstractResuableUI* overlay = dynamic_cast<AbstractResuableUI*>(object.Add(type));
    if (overlay)
        GivePlainLook(*overlay);
    else
        object.Destroy();
    return overlay;
}

GameObject& ResuableUIContainer::GetSceneCanvas()
{
    // The canvas is destroyed with its scene, which empties the handle, so the next scene gets a
    // new one on demand.
    if (!m_ResuableUICanvas)
        m_ResuableUICanvas = &CreateCanvas("Resuable_UI_Scene_Canvas", SceneCanvasOrder);
    return *m_ResuableUICanvas.Get();
}

void ResuableUIContainer::GiveCanvas(AbstractResuableUI& overlay)
{
    overlay.SetParent(overlay.canExistsInDifferentScenes() ? &GetGameObject() : &GetSceneCanvas());
}

AbstractResuableUI* ResuableUIContainer::ShowOne(const Type& type)
{
    AbstractResuableUI* overlay = Find(type);
    if (!overlay)
    {
        Log::Error("Failed to get/create component" + type.GetName());
        return nullptr;
    }
    // True only if the name was not in the set yet. A second call for a shown overlay doesn't show
    // or animate it again, but still calls the listeners below.
    if (m_CurrentAliveUIHash.insert(type.GetName()).second)
    {
        // Needed for overlays placed in the scene, which CollectPlaced leaves under their own
        // parent.
        GiveCanvas(*overlay);
        overlay->GetGameObject().SetAsLastSibling();
        overlay->Show();
        if (IAnimatable* view = dynamic_cast<IAnimatable*>(overlay))
            AnimatableUIComponentController::Reveal(*view);
    }
    onShowReusableUI.Call(type.GetName());
    return overlay;
}

void ResuableUIContainer::Hide(const AbstractResuableUI& overlay)
{
    for (const auto& [name, known] : Instance().m_ResuableUITable)
        if (known == &overlay)
            return Instance().HideOne(std::string(name));
}

void ResuableUIContainer::HideAllOfScene()
{
    ResuableUIContainer& container = Instance();
    // Goes through a copy, since HideOne erases names from the original set.
    for (const std::string& name : std::set(container.m_CurrentAliveUIHash))
        if (const AbstractResuableUI* overlay = container.m_ResuableUITable[name].Get();
            overlay && !overlay->canExistsInDifferentScenes())
            container.HideOne(name);
}

AbstractResuableUI* ResuableUIContainer::Show(const std::string& name)
{
    if (const Type* type = Type::Find(name))
        return Instance().ShowOne(*type);
    Log::Error("Failed to get/create component" + name);
    return nullptr;
}

void ResuableUIContainer::HideOne(const std::string& name)
{
    if (!m_CurrentAliveUIHash.contains(name))
        return;

    AbstractResuableUI* overlay = m_ResuableUITable[name].Get();
    // An overlay that is destroyed or not visible needs no closing animation, but its name must
    // still leave the set.
    if (overlay && overlay->GetGameObject().GetIsActiveInScene())
    {
        if (IAnimatable* view = dynamic_cast<IAnimatable*>(overlay))
            AnimatableUIComponentController::Conceal(*view);
        overlay->Hide();
    }
    OnHidden(name);
}

void ResuableUIContainer::OnHidden(const std::string& name)
{
    m_CurrentAliveUIHash.erase(name);
    const AbstractResuableUI* overlay = m_ResuableUITable[name].Get();
    if (overlay && overlay->SelfDestructable())
        DestroyOne(name);
}

void ResuableUIContainer::DestroyOne(const std::string& name)
{
    m_CurrentAliveUIHash.erase(name);
    AbstractResuableUI* overlay = m_ResuableUITable[name].Get();
    // With the entry gone, a request during the two seconds before the object is destroyed makes a
    // new overlay instead of reusing the closing one.
    m_ResuableUITable.erase(name);
    if (!overlay)
        return;
    overlay->Dispose();
    overlay->GetGameObject().DestroyAfter(SecondsToSayBye);
}

void ResuableUIContainer::OnSceneUnloaded(const std::string& /*scene*/)
{
    // Keeps only living overlays that may exist in different scenes. The others are disposed of,
    // and empty handles are dropped.
    std::erase_if(m_ResuableUITable, [](const auto& entry) {
        AbstractResuableUI* overlay = entry.second.Get();
        if (overlay && overlay->canExistsInDifferentScenes())
            return false;
        if (overlay)
            overlay->Dispose();
        return true;
    });
    // Must come after the table was cleaned: each handle left there is valid, so it is used
    // without a check. Names without an entry, or whose object is inactive, no longer count as
    // shown.
    std::erase_if(m_CurrentAliveUIHash, [this](const std::string& name) {
        const auto kept = m_ResuableUITable.find(name);
        return kept == m_ResuableUITable.end() || !kept->second.Get()->GetGameObject().GetIsActive();
    });
    // Lets the first machine of the next scene register in CreateInstance.
    m_StateMachine = nullptr;
    if (GameObject* canvas = m_ResuableUICanvas.Get())
        canvas->Destroy();
}
