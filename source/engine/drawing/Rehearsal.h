#pragma once

#include "engine/drawing/Canvas2D.h"
#include "engine/drawing/Mesh.h"
#include "engine/drawing/Texture.h"

#include <memory>
#include <vector>

class DrawList;
class Material;
class Painter;
class RenderTexture;
struct Lighting;

// Drivers compile a shader when it is first used with a kind of texture and target, which would delay a frame. So while a
// loading screen covers a new scene, this draws everything that it may show once, too small to be visible.
class Rehearsal
{
public:
    Rehearsal();
    ~Rehearsal();

    // Adds a triangle without size for each material of all loaded scenes, including hidden objects, in each way in which it
    // may be drawn. That includes transparent people.
    void FillList(DrawList& list, bool hasShadows, bool hasDetail);

    // The same for elements of screens, and for effects on finished pictures. Their target must be active.
    void DrawCanvas();
    void DrawEffects();

    // For pictures of models in menus, which aren't covered by a loading screen.
    void DrawModels(Painter& painter, const Lighting& lighting);

private:
    Mesh                                   m_Triangle;
    Matrix4                                m_Place{ 1 };
    Canvas2D                               m_Canvas;
    Texture                                m_Picture{ ImageData(1, 1) };
    Texture                                m_Letter{ 1, 1, Texture::Format::Coverage, { .hasMipmaps = false } };
    std::unique_ptr<RenderTexture>         m_Model;
    std::vector<std::unique_ptr<Material>> m_Sprites;     // for shaders whose shapes are created during play
    std::vector<std::shared_ptr<Material>> m_SeeThrough;  // from the last list
};
