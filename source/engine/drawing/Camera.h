#pragma once

#include "engine/Listeners.h"
#include "engine/Math.h"
#include "engine/drawing/Patience.h"
#include "engine/drawing/View.h"
#include "engine/scenes/Component.h"

#include <memory>
#include <optional>

class RenderTexture;

// Draws everything in front of its object, onto the screen or into a texture. Several cameras may draw in one frame.
//
// Screen positions are in pixels from the lower left corner, or in parts from 0 to 1. The third number is the distance from the
// camera in metres along its direction, negative behind it.
class Camera : public Component
{
    REFLECTED(Camera);

public:
    enum class Clearing { Sky, Color, OnlyDistances, Nothing };  // what happens to the camera's area before it draws

    // The first active camera whose object has the tag "MainCamera".
    static Camera* GetMain();

    float GetFieldOfView() const { return m_FieldOfViewDegrees; }  // vertical
    void  SetFieldOfView(float degrees) { m_FieldOfViewDegrees = degrees; }
    void  SetReach(float nearMetres, float farMetres);
    // For a picture without perspective: half of its height in metres. 0: with perspective.
    void  SetFlatHalfHeight(float metres) { m_FlatHalfHeight = metres; }

    int              GetOrder() const { return m_Order; }
    void             SetOrder(int order) { m_Order = order; }  // higher ones draw over lower ones
    const Rectangle& GetViewport() const { return m_Viewport; }
    void             SetViewport(const Rectangle& parts) { m_Viewport = parts; }
    void             SetLayers(unsigned bits) { m_Layers = bits; }  // bit 1 << layer: this layer is visible
    void             SetColor(Color color) { m_Color = color; }

    // Null: the screen.
    const std::shared_ptr<RenderTexture>& GetTarget() const { return m_Target; }
    void                                  SetTarget(std::shared_ptr<RenderTexture> target) { m_Target = std::move(target); }

    // Everything beyond this distance is blurred; 0: nothing. Most useful for close pictures.
    void  SetFocus(float metres) { m_FocusMetres = metres; }
    float GetFocus() const { return m_FocusMetres; }
    float GetBlur() const { return m_BlurPixels; }

    // Draws into its target immediately, for portraits and tests.
    void DrawNow();

    // If true, the picture may be incomplete for some frames, so that the game doesn't stop while the driver compiles shaders.
    void SetIsPatient(bool isPatient) { m_Patience = isPatient ? std::optional<Patience>(Patience()) : std::nullopt; }
    bool GetIsComplete() const { return !m_Patience || m_Patience->hasAll; }

    Patience* GetPatience() { return m_Patience ? &*m_Patience : nullptr; }  // for the renderer

    Vector3 WorldToScreen(Vector3 place) const;
    Vector3 ScreenToWorld(Vector3 screen) const;
    Vector3 WorldToViewport(Vector3 place) const;
    Vector3 ViewportToWorld(Vector3 part) const;
    Ray     GetRay(Vector2 screen) const;

    // The view for a picture of this size. For textures it must be upside down.
    View     MakeView(int width, int height, bool isUpsideDown = false) const;
    Clearing GetClearing() const { return m_Clearing; }
    Color    GetColor() const { return m_Color; }

    Listeners<> onBeforeDraw;
    Listeners<> onAfterDraw;

protected:
    void OnEnable() override;
    void OnDisable() override;

private:
    Rectangle GetArea() const;  // of the screen or texture, in pixels

    float                          m_FieldOfViewDegrees = 60;
    float                          m_NearMetres         = 0.3f;
    float                          m_FarMetres          = 420;
    float                          m_FlatHalfHeight     = 0;
    int                            m_Order              = 0;
    Rectangle                      m_Viewport{ 0, 0, 1, 1 };
    unsigned                       m_Layers   = ~0u;
    Clearing                       m_Clearing = Clearing::Sky;
    Color                          m_Color{ 0, 0, 0, 1 };
    std::shared_ptr<RenderTexture> m_Target;
    float                          m_FocusMetres = 0;
    float                          m_BlurPixels  = 9;
    std::optional<Patience>        m_Patience;
};
