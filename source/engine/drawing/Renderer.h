#pragma once

#include "engine/Service.h"
#include "engine/drawing/BackgroundBlur.h"
#include "engine/drawing/Crowd.h"
#include "engine/drawing/DrawList.h"
#include "engine/drawing/EdgeSmoothing.h"
#include "engine/drawing/Lighting.h"
#include "engine/drawing/Painter.h"
#include "engine/drawing/Quality.h"
#include "engine/drawing/Rehearsal.h"
#include "engine/drawing/SunShadows.h"
#include "engine/drawing/Surface.h"

#include <vector>

class Camera;
class Drawable;
class Light;
class Material;
class Mesh;
class Surroundings;

// Draws the pictures of all active cameras. Cameras, lights and drawables register themselves while they are active.
class Renderer : public Service<Renderer>
{
public:
    Renderer();
    ~Renderer();

    // If true, only cameras with a texture draw. For scripts, whose frames aren't visible.
    bool skipsScreen = false;
    // Also true while the window is minimised.
    bool GetSkipsScreen() const;

    // Draws the whole frame: first cameras with textures, then those for the screen, by their order.
    void Draw();
    void DrawNow(Camera& camera);

    // Measures the seconds for drawing the current picture completely, by drawing it several times. 0 if nothing is drawn.
    double MeasureDrawing();

    // Call it after Draw, while something covers the screen: see Rehearsal.h.
    void Rehearse();

    // Called at the end of every view, for other code that draws into the scene. Distances are still available.
    std::function<void(const View& view)> drawInScene;

    // Can be changed at any time, and affects the next camera.
    DrawingSettings& GetSettings() { return m_Settings; }

    const std::vector<Camera*>& GetCameras() const { return m_Cameras; }
    const Lighting&             GetLighting() const { return m_Lighting; }

    void Enlist(Camera& camera);
    void Delist(Camera& camera);
    void Enlist(Drawable& drawable);
    void Delist(Drawable& drawable);
    void Enlist(Light& light);
    void Delist(Light& light);
    void Enlist(Surroundings& surroundings);
    void Delist(Surroundings& surroundings);

private:
    void Prepare();
    void FindLighting();
    void DrawCamera(Camera& camera, const DrawingTarget& target);
    void Clear(const Camera& camera, float depth = 1) const;
    void DrawView(const View& view, Painter::Fade fade, bool hasSky, Patience* patience = nullptr);
    void ShowScene(const DrawingTarget& window);
    void DrawFarThings(const Camera& camera, const View& view, const Rectangle& area);

    DrawingSettings m_Settings;

    std::vector<Camera*>       m_Cameras;
    std::vector<Drawable*>     m_Drawables;
    std::vector<Light*>        m_Lights;
    std::vector<Surroundings*> m_Surroundings;

    Painter                   m_Painter;
    DrawList                  m_List;
    Crowd                     m_Crowd;
    SunShadows                m_SunShadows;
    BackgroundBlur            m_BackgroundBlur;
    EdgeSmoothing             m_EdgeSmoothing;
    Lighting                  m_Lighting;
    std::shared_ptr<Material> m_Sky;
    std::unique_ptr<Mesh>     m_SkyDome;
    std::optional<Rehearsal>  m_Rehearsal;
    Surface                   m_Scene;
    Surface                   m_Resolved;  // for scenes with a lower resolution than the screen
};
