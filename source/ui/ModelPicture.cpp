/*
 * Renders a template of 3D models into a texture and shows it through a RawImage on the same
 * object. Enabling the component starts a routine that loads the template, waits for its turn,
 * instantiates it, draws until the camera reports completion and fades the image in. The turn is a
 * handle shared by all pictures, taken and released by the routine and also released on disabling.
 * Setting other models only clears the old result, so rendering follows at the next enabling.
 */
#include "ui/ModelPicture.h"

#include "engine/animation/Animator.h"
#include "engine/drawing/Camera.h"
#include "engine/drawing/Light.h"
#include "engine/drawing/RenderTexture.h"
#include "engine/drawing/Renderer.h"
#include "engine/drawing/Surroundings.h"
#include "engine/reflection/Reflect.h"
#include "engine/resources/Resources.h"
#include "engine/scenes/GameObject.h"
#include "engine/scenes/Template.h"
#include "engine/time/Clock.h"
#include "engine/time/Routine.h"
#include "engine/time/Tweens.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/RawImage.h"

REFLECT(ModelPicture)
{
    FIELD(m_Models);
    FIELD(m_Detail);
    FIELD(m_FadeSeconds);
    FIELD(m_KeepsModels);
}

namespace
{
Handle<ModelPicture> s_AtWork;

void SwitchLights(GameObject& studio, bool areOn)
{
    // Includes disabled lights, because both this call and the previous one may have left them
    // off.
    for (Light* light : studio.GetAllBelow<Light>(true))
        light->SetEnabled(areOn);
    for (Surroundings* air : studio.GetAllBelow<Surroundings>(true))
        air->SetEnabled(areOn);
}

// The lights are off otherwise, because they would also replace the sky and the light of a match in the background.
void DrawStudio(GameObject& studio, Camera& camera)
{
    SwitchLights(studio, true);
    camera.DrawNow();
    SwitchLights(studio, false);
}
}

void ModelPicture::SetModels(const std::string& models)
{
    if (std::exchange(m_Models, models) == models)
        return;
    m_IsTaken = false;
    if (RawImage* image = GetComponent<RawImage>())
    {
        image->SetColor({ 1, 1, 1, 0 });
        image->SetTexture(nullptr);
    }
}

void ModelPicture::SetModels(const std::string& models, std::function<void(GameObject& models)> dress)
{
    // The same template with another `dress` is a new picture, so the name is cleared to get past
    // the comparison in the other overload.
    m_Models.clear();
    SetModels(models);
    m_Dress = std::move(dress);
}

void ModelPicture::SetIsGrey(bool isGrey)
{
    m_IsGrey = isGrey;
    if (RawImage* image = GetComponent<RawImage>())
        image->SetIsGrey(isGrey);
}

void ModelPicture::SetIsMoving(bool isMoving)
{
    m_IsMoving = isMoving;
    Animate();
}

void ModelPicture::Animate()
{
    // Lets ShowMoving draw again for a while, even if the models had already come to rest.
    m_StillFor = 0;
    if (const GameObject* studio = m_Studio.Get())
        for (Animator* animator : studio->GetAllBelow<Animator>())
        {
            animator->ResetAllTriggers();
            animator->SetTrigger(m_IsMoving ? "TriggerOn" : "TriggerOff");
        }
}

void ModelPicture::OnEnable()
{
    // A finished picture stays in the image, but kept models were destroyed by OnDisable and have
    // to be made again.
    if (!m_IsTaken || m_KeepsModels)
        StartRoutine(Take());
}

void ModelPicture::OnDisable()
{
    // Gives up the turn if rendering was interrupted, or the other pictures would wait for it
    // forever. The comparison leaves another picture's turn alone.
    if (s_AtWork == this)
        s_AtWork = nullptr;
    if (GameObject* studio = m_Studio.Get())
        studio->Destroy();
}

Routine ModelPicture::Take()
{
    // Before its turn: then all pictures of a screen share the clothes and bats that they have in common.
    const auto models = Resources::Get().StartLoading<Template>(m_Models);
    // Nothing is awaited between this check and taking the turn, so two waiting pictures can't
    // both get through.
    while (!models->isDone || s_AtWork)
        co_await NextPass();
    if (!models->asset)
        co_return;

    s_AtWork = this;
    m_Studio = &models->asset->Instantiate();
    SwitchLights(*m_Studio.Get(), false);
    Camera* camera = m_Studio.Get()->GetBelow<Camera>();
    if (camera)
    {
        // From here on it draws only through DrawStudio, while the lights are on.
        camera->SetEnabled(false);
        if (m_Dress)
            m_Dress(*m_Studio.Get());
        co_await NextPass();  // until the animators have posed the models
        // With 200 x 300 units, 1.5 pixels per unit and a detail of 2, the texture has 600 x 900
        // pixels.
        const Vector2 pixels  = UiRect::Of(GetGameObject()).GetSize() * Canvas::GetPixelsPerUnit() * m_Detail;
        const auto    texture = std::make_shared<RenderTexture>(static_cast<int>(pixels.x), static_cast<int>(pixels.y));
        camera->SetTarget(texture);
        camera->SetIsPatient(true);
        DrawStudio(*m_Studio.Get(), *camera);
        while (!camera->GetIsComplete())
        {
            co_await NextPass();
            DrawStudio(*m_Studio.Get(), *camera);
        }

        RawImage& image = GetGameObject().GetOrAdd<RawImage>();
        image.SetTakesHits(false);
        image.SetTexture(texture);
        image.SetIsGrey(m_IsGrey);
        // Only the first picture after SetModels fades in; kept models that are made again just
        // replace the texture.
        if (!std::exchange(m_IsTaken, true))
        {
            image.SetColor({ 1, 1, 1, 0 });
            Tweens::Get().Start({ image, &RawImage::GetColor, &RawImage::SetColor, Color{ 1, 1, 1, 1 }, m_FadeSeconds });
        }
    }
    s_AtWork = nullptr;
    if (camera && m_KeepsModels)
        co_await ShowMoving(*camera);
    // Reached without a camera or without kept models. ShowMoving never returns, so kept models
    // live until OnDisable.
    m_Studio.Get()->Destroy();
}

Routine ModelPicture::ShowMoving(Camera& camera)
{
    constexpr float SecondsToStop = 1;

    camera.SetIsPatient(false);  // or a slow moment would show half of them
    for (Animate();; co_await NextPass())
    {
        // `continue` still runs the loop's co_await, so a skipped frame waits like a drawn one.
        if (Renderer::Get().GetSkipsScreen() || (!m_IsMoving && m_StillFor > SecondsToStop))
            continue;
        DrawStudio(*m_Studio.Get(), camera);
        m_StillFor += Clock::Get().GetUnscaledFrameSeconds();
    }
}
