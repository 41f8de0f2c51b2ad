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

// Drivers translate a shader when it is drawn with a kind of texture and target for the first time, for which a frame would
// stall. So everything that a new scene may show is drawn once, too small to be seen, while a loading screen covers it.
class Rehearsal
{
public:
    Rehearsal();
    ~Rehearsal();

    // A triangle without a size for every material of all loaded scenes, of hidden objects too, in each way in which it may
    // be seen. Cameras may also look through people.
    void FillList(DrawList& list, bool hasShadows, bool hasDetail);

    // The same for pieces of screens, and for effects that change finished pictures. The target must be in use.
    void DrawCanvas();
    void DrawEffects();

    // What pictures of models in menus have in common. They come when no loading screen covers the rest.
    void DrawModels(Painter& painter, const Lighting& lighting);

private:
    Mesh                                   m_Triangle;
    Matrix4                                m_Place{ 1 };
    Canvas2D                               m_Canvas;
    Texture                                m_Picture{ ImageData(1, 1) };
    Texture                                m_Letter{ 1, 1, Texture::Format::Coverage, { .hasMipmaps = false } };
    std::unique_ptr<RenderTexture>         m_Model;
    std::vector<std::unique_ptr<Material>> m_Sprites;     // of shaders whose shapes are made while playing
    std::vector<std::shared_ptr<Material>> m_SeeThrough;  // of the list that was filled last
};
