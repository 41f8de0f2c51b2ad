#pragma once

#include "engine/drawing/BonePoses.h"
#include "engine/drawing/DrawList.h"
#include "engine/drawing/Shader.h"
#include "engine/drawing/View.h"

#include <memory>
#include <unordered_map>

class Material;
class Program;
struct Patience;
struct Lighting;

// Draws lists with few changes of the GPU's state. Compiles shaders when they are first used.
class Painter
{
public:
    Painter();
    ~Painter();

    BonePoses& GetBonePoses() { return m_BonePoses; }

    // For the weakest GPUs: all shaders are simplified.
    void SetIsSimple(bool isSimple) { m_IsSimple = isSimple; }

    // Sets the view and the light for the next lists. Objects on the ground fade out between two distances.
    struct Fade
    {
        float from = 0;
        float to   = 0;  // 0: nothing fades
    };
    void Begin(const View& view, const Lighting& lighting, float seconds, Fade fade);
    void Begin(const View& view, const Lighting& lighting, float seconds) { Begin(view, lighting, seconds, Fade{}); }
    // With `patience`, it stops after compiling a shader, and continues further in the next call.
    void Draw(const DrawList& list, Patience* patience = nullptr);

    // Only draws distances, without materials.
    void DrawDepths(const DrawList& list, const View& view);

private:
    struct Compiled;

    Compiled& Compile(const Shader& shader, unsigned features);
    Program&  GetDepthProgram(unsigned features);
    void      Use(const Material& material, unsigned features);
    void      UseBlending(const Material& material);
    void      UsePose(const DrawList::Item& item, int toWorldPlace);
    unsigned  GetPlainTexture(const Color& color);

    std::unordered_map<std::uint64_t, std::unique_ptr<Compiled>> m_Compiled;
    std::array<std::unique_ptr<Program>, 2>                      m_DepthPrograms;
    std::unordered_map<std::uint32_t, unsigned>                  m_PlainTextures;
    BonePoses                                                    m_BonePoses;
    Geometry                                                     m_Sprites;
    unsigned                                                     m_FrameBuffer  = 0;
    unsigned                                                     m_EveryFeature = 0;
    bool                                                         m_IsSimple     = false;
    bool                                                         m_IsFading     = false;

    const Compiled* m_InUse         = nullptr;
    const Material* m_MaterialInUse = nullptr;
};
