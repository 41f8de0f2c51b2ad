/*
 * Dresses a live model and turns it smoothly. Show keeps the dressing step in m_Dress, and
 * OnLateFrame opens the models when needed, applies that step and from then on updates angle and
 * picture.
 */
#include "online/shops/KitPreview.h"

#include "engine/Random.h"
#include "engine/drawing/Material.h"
#include "engine/drawing/MeshRenderer.h"
#include "engine/reflection/Reflect.h"
#include "engine/resources/Resources.h"
#include "engine/scenes/GameObject.h"
#include "engine/time/Clock.h"
#include "engine/ui/RawImage.h"
#include "online/shops/RankedKit.h"
#include "ui/widgets/UIDraggable.h"

REFLECT(KitPreview)
{
    FIELD(m_Models);
    FIELD(m_FirstAngle);
    FIELD(m_SlerpSpeed);
    METHOD(Turn);
}

void KitPreview::ShowJersey(int jersey)
{
    // Reads m_Face when it runs, so a reopened preview dresses the same jersey on the new face.
    Show([this, jersey](GameObject& turned) { DressWearer(*turned.GetChild(0), jersey, m_Face); });
}

void KitPreview::ShowBat(int sticker)
{
    Show([sticker](GameObject& turned) {
        turned.GetBelow<MeshRenderer>()->SetSharedMaterial(
            Resources::Get().Load<Material>("Materials/Player_New/" + GetRankedBat(sticker)));
    });
}

void KitPreview::Show(std::function<void(GameObject& turned)> dress)
{
    // Kept even if the models are open, because OnDisable closes them and the next opening must
    // dress them again.
    m_Dress = std::move(dress);
    if (GameObject* models = m_Picture.GetModels())
        m_Dress(*models->FindPath("Turned"));
}

void KitPreview::FaceFront()
{
    if (UIDraggable* drag = GetComponent<UIDraggable>())
        drag->Reset();
    m_Turn = 0;
}

void KitPreview::OnEnable()
{
    constexpr int Faces = 23;  // of players
    m_Face              = Random::Other().Int(1, Faces + 1);
    GetComponent<RawImage>()->SetEnabled(false);
    FaceFront();
    m_Angle = 0;
}

void KitPreview::OnDisable()
{
    m_Picture.Close();
}

void KitPreview::OnLateFrame()
{
    if (!m_Dress)
        return;
    if (!m_Picture.GetModels())
    {
        if (GameObject* models = m_Picture.Open(m_Models))
            m_Dress(*models->FindPath("Turned"));
        return;
    }
    const UIDraggable* drag = GetComponent<UIDraggable>();
    // Covers a share of the remaining angle: at speed 8, a frame of 0.05 seconds covers 40%. The
    // clamp stops a long frame from overshooting.
    m_Angle +=
        (m_Turn + (drag ? drag->GetValue() : 0) - m_Angle) * Clamp01(Clock::Get().GetUnscaledFrameSeconds() * m_SlerpSpeed);
    m_Picture.GetModels()->FindPath("Turned")->GetTransform().SetLocalRotation(
        FromEulerDegrees({ 0, m_FirstAngle - m_Angle, 0 }));

    m_Picture.Show(*GetComponent<RawImage>());
}
