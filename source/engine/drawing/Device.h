#pragma once

#include "engine/Service.h"
#include "engine/drawing/ImageData.h"

#include <algorithm>
#include <functional>
#include <map>
#include <memory>
#include <string>
#include <string_view>

struct SDL_Window;
class Program;

// What is drawn on: the window, or a picture that will be a texture.
struct DrawingTarget
{
    unsigned frameId = 0;  // OpenGL's number of the framebuffer
    int      width   = 0;
    int      height  = 0;
    // OpenGL's pictures begin below, ours at the top: what will be a texture is drawn upside down.
    bool     isUpsideDown = false;
    int      samples      = 0;  // a pixel; 0: one
};

// The GPU: OpenGL ES 3.0 on a window, which may be offscreen. Without a window, or with a driver that can't do
// ES 3.0, there is no card: every drawing class then still works as data and draws nothing.
class Device : public Service<Device>
{
public:
    // Call it between starting SDL's video and opening the window: asks for the pixels that drawing needs.
    static void RequestWindowFormat();

    // The window must have been opened with SDL_WINDOW_OPENGL, and outlives the device. Width and height are those of
    // the pictures of a run without a window.
    explicit Device(SDL_Window* window, int width = 1280, int height = 720);
    ~Device();

    bool               GetCanDraw() const { return m_Context != nullptr; }
    const std::string& GetDriverName() const { return m_DriverName; }
    // Drawn by the processor, which some effects would bring to a crawl.
    bool               GetIsSoftware() const { return m_IsSoftware; }

    // Of the window's picture, in pixels; follows the window.
    int GetWidth() const { return m_Width; }
    int GetHeight() const { return m_Height; }

    // For the textures that come from now on, as far as the GPU can; never where the processor draws.
    void SetAnisotropy(int samples) { m_Anisotropy = std::min(samples, m_MostAnisotropy); }
    int  GetAnisotropy() const { return m_Anisotropy; }

    // Drawing waits for the screen, so that no picture is torn. On at first.
    void SetWaitsForScreen(bool isWaiting);

    void BeginFrame();
    // Shows what was drawn since BeginFrame.
    void EndFrame();
    // Where the processor draws, its other cores begin with what they have been given so far, and not only at the frame's end.
    void StartDrawing() const;
    // Returns when everything has been drawn. Only measurements need it.
    void Finish() const;

    // Where everything is drawn from now on; its whole area.
    void                 SetTarget(const DrawingTarget& target);
    const DrawingTarget& GetTarget() const { return m_Target; }
    DrawingTarget        GetWindowTarget() const { return { 0, m_Width, m_Height, false }; }

    // Made when first asked for, and kept as long as the device.
    Program& GetProgram(std::string_view name, const std::function<std::unique_ptr<Program>()>& make);

    // The picture of this frame: call it after everything is drawn and before EndFrame. Black without a GPU.
    ImageData ReadPicture() const;

private:
    SDL_Window* m_Window    = nullptr;
    void*       m_Context   = nullptr;
    void*       m_LastFrame = nullptr;  // tells when the GPU has drawn it
    std::string m_DriverName;
    bool        m_IsSoftware     = false;
    int         m_Anisotropy     = 1;
    int         m_MostAnisotropy = 1;
    int         m_Width          = 0;
    int         m_Height         = 0;

    DrawingTarget                                                m_Target;
    std::map<std::string, std::unique_ptr<Program>, std::less<>> m_Programs;
};
