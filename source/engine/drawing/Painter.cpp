/*
 * Turns draw lists into OpenGL calls, with one compiled program for each combination of shader and
 * features. Begin writes the values of the picture into a uniform buffer and keeps the features
 * that hold for the whole picture; Draw then walks the list, and Use, UseBlending and UsePose set
 * only what differs from the item before. Begin must therefore come before Draw. DrawDepths writes
 * to the same buffer, so Begin has to be called again between it and the next Draw. Programs and
 * plain textures are made at first use and kept as long as the painter.
 */
#include "engine/drawing/Painter.h"

#include "engine/drawing/Device.h"
#include "engine/drawing/Lighting.h"
#include "engine/drawing/Material.h"
#include "engine/drawing/Patience.h"
#include "engine/drawing/Program.h"
#include "engine/drawing/SunShadows.h"
#include "engine/drawing/Texture.h"
#include "engine/drawing/shaders/Common.h"
#include "engine/time/SlowFrames.h"

#include <GLES3/gl3.h>
#include <chrono>

namespace
{
constexpr int   ShadowUnit  = 7;      // materials use the lower units
constexpr float SkyOnGround = 0.95f;  // less than 1, because blades of grass shade each other

constexpr std::chrono::milliseconds TimeOfTranslation{ 5 };  // at least; other draw calls take less than one

// An additional light on skin, because dark faces in the shade would show no features. At night, when the exposure is longer,
// the full amount would make pale faces white.
constexpr float LessFillAtNight = 0.45f;
constexpr float DayExposure     = 0.54f;
constexpr float NightExposure   = 0.66f;

float FindFillLight(float exposure)
{
    // Smoothstep between the two exposures, so the light doesn't jump at dusk. Up to 0.54 the
    // result is 1; at 0.60, night is 0.5 and the result is 1 - 0.45 * 0.5 = 0.775; from 0.66 on it
    // stays at 0.55.
    const float night = Clamp01((exposure - DayExposure) / (NightExposure - DayExposure));
    return 1 - LessFillAtNight * night * night * (3 - 2 * night);
}

// The block "Frame" of shaders/Common.cpp, laid out as std140 asks for.
struct FrameValues
{
    Matrix4                toScreen;
    Matrix4                toShadow;
    // std140 starts a vec3 at a multiple of 16 bytes, so each Vector3 here is followed by a float
    // that fills the last 4. A new member must keep these groups of four, or all members behind it
    // are read from the wrong place.
    Vector3                eye;
    float                  time;
    Vector3                keyDirection;
    float                  exposure;
    Vector3                keyColor;
    float                  hazePerMetre;
    Vector3                skyColor;
    float                  fillLight;
    Vector3                groundColor;
    float                  groundPixel;
    Vector3                rimColor;
    float                  shadowStrength;
    Vector3                hazeColor;
    float                  fadeFrom;
    std::array<Vector4, 4> floodlights;
    Vector3                keyOnGround;
    float                  fadeTo;
    Vector3                skyOnGround;
    float                  unused;
};
// This checks only the total size. The order of the members has to be compared with the shader by
// hand.
static_assert(sizeof(FrameValues) % sizeof(Vector4) == 0);

void SendFrameValues(unsigned& buffer, const FrameValues& values)
{
    if (!buffer)
        glGenBuffers(1, &buffer);
    // Also binds the buffer to the general GL_UNIFORM_BUFFER target, which the next call writes
    // to.
    glBindBufferBase(GL_UNIFORM_BUFFER, Program::FrameBlock, buffer);
    // Asks for new storage each time, so the driver needn't wait for draw calls that still read
    // the old values.
    glBufferData(GL_UNIFORM_BUFFER, sizeof(values), &values, GL_STREAM_DRAW);
}

void SetOn(GLenum option, bool isOn)
{
    if (isOn)
        glEnable(option);
    else
        glDisable(option);
}
}

// A program for one set of features, with the uniform locations that Use needs for each material.
// It is held by pointer in the map, so its address stays the same when the map grows, and m_InUse
// can be compared by address.
struct Painter::Compiled
{
    struct Picture
    {
        PropertyName name;
        // Where the scale and offset of the texture go; -1 if the program has no such uniform.
        int          place = -1;
        // The texture of one pixel that is bound when a material has no picture of this name.
        unsigned     plain = 0;
    };
    struct Value
    {
        PropertyName name;
        int          place    = -1;
        bool         isNumber = false;
    };

    std::unique_ptr<Program> program;
    std::vector<Picture>     pictures;
    std::vector<Value>       values;
    int                      toWorld = -1;
};

Painter::Painter() = default;

Painter::~Painter()
{
    // The calls below need a running device. Only what is held as a bare number is deleted here;
    // the other members clean up in their own destructors.
    if (!Device::GetIsRunning())
        return;
    if (m_FrameBuffer)
        glDeleteBuffers(1, &m_FrameBuffer);
    for (const auto& [color, texture] : m_PlainTextures)
        glDeleteTextures(1, &texture);
}

Painter::Compiled& Painter::Compile(const Shader& shader, unsigned features)
{
    // The shader's number fills the upper 32 bits and the features the lower: shader 3 with
    // features 5 gives 12884901893. Numbers and features therefore can't run into each other.
    std::unique_ptr<Compiled>& found = m_Compiled[static_cast<std::uint64_t>(shader.GetNumber()) << 32 | features];
    if (found)
        return *found;

    const Shader::Plan& plan = shader.GetPlan();
    found                    = std::make_unique<Compiled>();
    found->program = std::make_unique<Program>(plan.name, MakeVertexText(shader, features), MakeFragmentText(shader, features));
    found->toWorld = found->program->Find("toWorld");
    // Uniforms are set in the current program, so this comes before Set. A program keeps its
    // sampler units, so they are set only here and not for each material.
    found->program->Use();
    found->program->Set("shadowMap", ShadowUnit);
    // Units are counted in the order of the plan, and Use counts through `pictures` in the same
    // order. A plan can have at most seven textures, 0 to 6, before it meets ShadowUnit.
    int unit = 0;
    for (const Shader::Picture& picture : plan.textures)
    {
        const std::string& name = picture.name.GetText();
        found->program->Set(name.c_str(), unit++);
        found->pictures.push_back(
            { picture.name, found->program->Find((name + "Place").c_str()), GetPlainTexture(picture.without) });
    }
    // Values that this variant doesn't contain are left out, so Use spends no time on them.
    for (const Shader::Value& value : plan.values)
        if (const int place = found->program->Find(value.name.GetText().c_str()); place >= 0)
            found->values.push_back({ value.name, place, value.isNumber });
    return *found;
}

unsigned Painter::GetPlainTexture(const Color& color)
{
    const std::array<float, 4>  channels{ color.red, color.green, color.blue, color.alpha };
    std::array<std::uint8_t, 4> pixel{};
    // Adding 0.5 rounds to the nearest step: 0.5 becomes 128. Channels outside 0 to 1 are cut off
    // first, because they wouldn't fit into a byte.
    for (std::size_t i = 0; i < 4; ++i)
        pixel[i] = static_cast<std::uint8_t>(Clamp01(channels[i]) * 255 + 0.5f);
    // The four bytes themselves are the key, so colours that round to the same pixel share a
    // texture.
    std::uint32_t key = 0;
    std::memcpy(&key, pixel.data(), sizeof(key));

    unsigned& texture = m_PlainTextures[key];
    // A new entry is 0, which glGenTextures never returns.
    if (!texture)
    {
        glGenTextures(1, &texture);
        // Replaces what unit 0 held. Use calls Compile before it binds the material's textures, so
        // the unit gets the right one afterwards.
        glActiveTexture(GL_TEXTURE0);
        glBindTexture(GL_TEXTURE_2D, texture);
        glTexImage2D(GL_TEXTURE_2D, 0, GL_RGBA8, 1, 1, 0, GL_RGBA, GL_UNSIGNED_BYTE, pixel.data());
        // The default filter reads mipmaps. This texture has just one level and would be
        // incomplete with it.
        glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, GL_NEAREST);
    }
    return texture;
}

void Painter::Begin(const View& view, const Lighting& lighting, float seconds, Fade fade)
{
    m_IsFading     = fade.to > 0;
    // Use adds these to the features of the item and the material, after the shader's
    // KeepUsedFeatures.
    m_EveryFeature = (m_IsSimple ? ShaderFeature::Simple : 0) | (lighting.floodlightCount > 0 ? ShaderFeature::Floodlit : 0);

    // For groundPixel, with 1000 pixels per metre and the eye 2 above the ground: 1 / 1000 / 2 =
    // 0.0005, which at a distance of 20 makes 0.0005 * 400 = 0.2. Heights below 1 count as 1, so
    // it stays finite. keyOnGround is weighted by the height of the light, and is zero when the
    // light is below the horizon.
    FrameValues values{
        .toScreen     = view.toScreen,
        .toShadow     = view.shadows ? view.shadows->GetToShadow() : Matrix4(1),
        .eye          = view.eye,
        .time         = seconds,
        .keyDirection = lighting.keyDirection,
        .exposure     = lighting.exposure,
        .keyColor     = lighting.keyColor,
        .hazePerMetre = lighting.hazePerMetre,
        .skyColor     = lighting.skyColor,
        .fillLight    = FindFillLight(lighting.exposure),
        .groundColor  = lighting.groundColor,
        // On flat ground, a pixel's width grows with the square of the distance, and shrinks with the camera's height.
        .groundPixel    = 1 / view.pixelsPerMetre / std::max(view.eye.y, 1.0f),
        .rimColor       = lighting.rimColor,
        .shadowStrength = lighting.shadowStrength,
        .hazeColor      = lighting.hazeColor,
        .fadeFrom       = fade.from,
        .floodlights    = {},
        .keyOnGround =
            lighting.keyColor * (lighting.keyOnGround * lighting.groundBrightness * std::max(lighting.keyDirection.y, 0.0f)),
        .fadeTo      = fade.to,
        .skyOnGround = lighting.skyColor * (lighting.groundBrightness * SkyOnGround),
        .unused      = 0,
    };
    // Floodlights get one direction for the whole picture, as seen from a point 10 ahead of the
    // eye. The count must not exceed the four places in the block.
    const Vector3 middle = view.eye + view.forward * 10.0f;
    for (std::size_t i = 0; i < static_cast<std::size_t>(lighting.floodlightCount); ++i)
        values.floodlights[i] = Vector4(glm::normalize(lighting.floodlights[i].place - middle), lighting.floodlights[i].share);
    SendFrameValues(m_FrameBuffer, values);

    if (view.shadows)
    {
        glActiveTexture(GL_TEXTURE0 + ShadowUnit);
        glBindTexture(GL_TEXTURE_2D, view.shadows->GetCardId());
    }
}

void Painter::Draw(const DrawList& list, Patience* patience)
{
    if (patience)
        patience->hasAll = true;
    // Other passes change the program and the blending between two calls, so nothing is taken as
    // set, and the first item sets everything.
    m_InUse         = nullptr;
    m_MaterialInUse = nullptr;
    if (!list.GetSprites().empty())
        m_Sprites.SetVertices(std::span<const SpriteVertex>(list.GetSprites()),
                              {
                                  VertexAttribute::Of(&SpriteVertex::place),
                                  VertexAttribute::Of(&SpriteVertex::texture),
                                  VertexAttribute::Of(&SpriteVertex::color),
                              },
                              Geometry::Use::OneFrame);

    glEnable(GL_DEPTH_TEST);
    glDepthFunc(GL_LEQUAL);
    // For flat shadows, which alone turn the stencil test on: a pixel passes while it is 0 and is
    // then raised to 1, so overlapping shadows darken it once. The stencil has to be 0 before the
    // first of them.
    glStencilFunc(GL_EQUAL, 0, 0xFF);
    glStencilOp(GL_KEEP, GL_KEEP, GL_INCR);
    // Triangles are clockwise from outside; in a picture that is drawn upside down, they are anticlockwise.
    glFrontFace(Device::Get().GetTarget().isUpsideDown ? GL_CCW : GL_CW);

    const Geometry* geometry  = nullptr;
    bool            wasGround = false;
    for (std::size_t i = 0; i < list.GetCount(); ++i)
    {
        const DrawList::Item& item = list.Get(i);
        // The ground is drawn first: it covers many pixels with few vertices, so the processor can fill them while it computes
        // the other vertices.
        const bool            isGround = item.material->GetShader().GetPlan().isGround;
        // `exchange` returns the value of the item before, so this is reached where the ground
        // ends.
        if (std::exchange(wasGround, isGround) && !isGround)
            Device::Get().StartDrawing();
        const SlowFrames::Work work("draw", item.material->GetName());
        const auto             start = patience ? std::chrono::steady_clock::now() : std::chrono::steady_clock::time_point();
        // Must come before UsePose, which writes to the current program and takes the location
        // from m_InUse.
        Use(*item.material, item.features);
        const Geometry& wanted = item.geometry ? *item.geometry : m_Sprites;
        if (geometry != &wanted)
        {
            wanted.Bind();
            geometry = &wanted;
        }
        if (item.geometry)
        {
            UsePose(item, m_InUse->toWorld);
            wanted.Draw(item.first, item.count);
        }
        else
            wanted.DrawVertices(item.first, item.count);
        // Stops after a slow item, unless an earlier call already got that far or it is the last
        // one. If drawnCount is 3 and item 4 takes 8 ms, drawnCount becomes 5: the next call draws
        // items 0 to 4 without stopping, then goes on, so each call gets further.
        if (patience && i >= patience->drawnCount && i + 1 < list.GetCount() &&
            std::chrono::steady_clock::now() - start > TimeOfTranslation)
        {
            *patience = { .drawnCount = i + 1, .hasAll = false };
            break;
        }
    }

    // Also reached after an early stop. Depth writing must be on again, because glClear leaves the
    // depth as it is while the mask is off.
    glDisable(GL_STENCIL_TEST);
    glDisable(GL_SAMPLE_ALPHA_TO_COVERAGE);
    glDisable(GL_BLEND);
    glDisable(GL_CULL_FACE);
    glDepthMask(GL_TRUE);
    glBindVertexArray(0);
}

void Painter::Use(const Material& material, unsigned features)
{
    const Shader& shader = material.GetShader();
    features |= material.GetFeatures() | shader.KeepUsedFeatures(m_EveryFeature);
    if (m_IsFading && shader.GetPlan().isGround)
        features |= ShaderFeature::Fading;
    Compiled& compiled = Compile(shader, features);
    if (m_InUse == &compiled && m_MaterialInUse == &material)
        return;

    if (m_InUse != &compiled)
        compiled.program->Use();
    // Blending follows from the shader's plan, the queue and settings of the whole picture, so
    // variants of a shader and materials in the same queue can share it.
    if (!m_MaterialInUse || &m_MaterialInUse->GetShader() != &shader || m_MaterialInUse->GetQueue() != material.GetQueue())
        UseBlending(material);
    m_InUse         = &compiled;
    m_MaterialInUse = &material;

    GLenum unit = GL_TEXTURE0;
    for (const Compiled::Picture& picture : compiled.pictures)
    {
        // Binds the texture, and first sends it to the GPU if necessary.
        glActiveTexture(unit++);
        const std::shared_ptr<Texture> texture = material.GetTexture(picture.name);
        glBindTexture(GL_TEXTURE_2D, texture ? texture->GetCardId() : picture.plain);
        if (picture.place >= 0)
            Program::SetAt(picture.place,
                           Vector4(material.GetTextureScale(picture.name), material.GetTextureOffset(picture.name)));
    }
    for (const Compiled::Value& value : compiled.values)
        if (value.isNumber)
            Program::SetAt(value.place, material.GetNumber(value.name));
        else
            Program::SetAt(value.place, material.GetVector(value.name));
}

void Painter::UseBlending(const Material& material)
{
    const Shader::Plan&    plan       = material.GetShader().GetPlan();
    const Shader::Blending blending   = plan.blending;
    const bool             isCovering = blending == Shader::Blending::Covering;
    // Without multisampling, transparency is mixed with the existing colours instead.
    const bool             isMixed = isCovering && Device::Get().GetTarget().samples == 0;
    const bool isBlended = isMixed || blending == Shader::Blending::Transparent || blending == Shader::Blending::Additive ||
                           (plan.isGround && m_IsFading);
    SetOn(GL_BLEND, isBlended);
    SetOn(GL_CULL_FACE, !plan.isTwoSided);
    // Alpha decides how many samples a pixel covers: with 4 samples, an alpha of 0.5 covers about
    // 2. The surface then needs no sorting.
    SetOn(GL_SAMPLE_ALPHA_TO_COVERAGE, isCovering && !isMixed);
    SetOn(GL_STENCIL_TEST, plan.isFlatShadow);
    // Transparent ground still hides the sky.
    glDepthMask(material.GetQueue() < FirstSortedQueue && plan.vertex != SpriteVertexText);
    // Covering shaders give colours that aren't multiplied by alpha yet, so the GPU does it. Alpha
    // has its own factor: 0.5 over 1 stays 0.5 + 0.5 = 1, where GL_SRC_ALPHA would leave 0.75.
    // Additive light fades out towards white: 0.6 on 0.6 gives 0.6 + 0.6 * 0.4 = 0.84. The last
    // case expects colours already multiplied by alpha.
    if (isMixed)
        glBlendFuncSeparate(GL_SRC_ALPHA, GL_ONE_MINUS_SRC_ALPHA, GL_ONE, GL_ONE_MINUS_SRC_ALPHA);
    else if (blending == Shader::Blending::Additive)
        glBlendFunc(GL_ONE, GL_ONE_MINUS_SRC_COLOR);
    else
        glBlendFunc(GL_ONE, GL_ONE_MINUS_SRC_ALPHA);
}

void Painter::UsePose(const DrawList::Item& item, int toWorldPlace)
{
    if (item.features & ShaderFeature::Skinned)
        m_BonePoses.Use(item.pose.firstBone);
    else
    {
        // glm stores columns. Transposed, the first 12 floats are the three upper rows; the fourth
        // is 0, 0, 0, 1 for such a matrix and isn't sent.
        const Matrix4 rows = glm::transpose(*item.pose.toWorld);
        glUniform4fv(toWorldPlace, 3, &rows[0][0]);
    }
}

Program& Painter::GetDepthProgram(unsigned features)
{
    // Only Skinned chooses the program. Another feature that changes the vertex text would need
    // its own place in the array.
    std::unique_ptr<Program>& program = m_DepthPrograms[features & ShaderFeature::Skinned ? 1 : 0];
    if (!program)
        program = std::make_unique<Program>("Depth", MakeDepthVertexText(features), "void main() {}\n");
    return *program;
}

void Painter::DrawDepths(const DrawList& list, const View& view)
{
    // Moves surfaces away from the light, or they would cast shadows on themselves.
    constexpr float SlopeOffset = 2.2f;
    constexpr float FixedOffset = 6;

    // Only toScreen matters for depths. This overwrites the values of Begin.
    SendFrameValues(m_FrameBuffer, FrameValues{ .toScreen = view.toScreen });
    glEnable(GL_DEPTH_TEST);
    glDepthMask(GL_TRUE);
    glClear(GL_DEPTH_BUFFER_BIT);
    glEnable(GL_POLYGON_OFFSET_FILL);
    glPolygonOffset(SlopeOffset, FixedOffset);

    const Program* inUse = nullptr;
    for (std::size_t i = 0; i < list.GetCount(); ++i)
    {
        const DrawList::Item& item = list.Get(i);
        // Sprites are left out and cast no shadows.
        if (!item.geometry)
            continue;
        Program& program = GetDepthProgram(item.features);
        if (inUse != &program)
            program.Use();
        inUse = &program;
        item.geometry->Bind();
        UsePose(item, program.Find("toWorld"));
        item.geometry->Draw(item.first, item.count);
    }
    // Otherwise the offset would also shift what is drawn afterwards.
    glDisable(GL_POLYGON_OFFSET_FILL);
    glBindVertexArray(0);
}
