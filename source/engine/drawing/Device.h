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

// The target of drawing: the window, or a picture that becomes a texture.
struct DrawingTarget
{
    unsigned frameId = 0;  // OpenGL's number of the framebuffer
    int      width   = 0;
    int      height  = 0;
    // OpenGL's pictures start at the bottom, ours at the top, so textures are drawn upside down.
    bool     isUpsideDown = false;
    int      samples      = 0;  // per pixel; 0: no multisampling
};

// The GPU: OpenGL ES 3.0 in a window, which may be offscreen. Without a window, or without ES 3.0, there is no GPU: all drawing
// classes can still be used, but draw nothing.
class Device : public Service<Device>
{
public:
    // Requests the pixel format. Call it after starting SDL's video and before opening the window.
    static void RequestWindowFormat();

    // The window needs SDL_WINDOW_OPENGL, and must outlive the device. Without a window, width and height are those of the
    // pictures.
    explicit Device(SDL_Window* window, int width = 1280, int height = 720);
    ~Device();

    bool               GetCanDraw() const { return m_Context != nullptr; }
    const std::string& GetDriverName() const { return m_DriverName; }
    // True if the processor draws, for which some effects are far too slow.
    bool               GetIsSoftware() const { return m_IsSoftware; }

    // The size of the window's picture in pixels.
    int GetWidth() const { return m_Width; }
    int GetHeight() const { return m_Height; }

    // For textures that are created later, as far as the GPU supports it; never if the processor draws.
    void SetAnisotropy(int samples) { m_Anisotropy = std::min(samples, m_MostAnisotropy); }
    int  GetAnisotropy() const { return m_Anisotropy; }

    // Synchronises drawing with the screen, to avoid torn pictures. On by default.
    void SetWaitsForScreen(bool isWaiting);

    void BeginFrame();
    // Shows what was drawn since BeginFrame.
    void EndFrame();
    // If the processor draws, its other cores start with everything drawn so far, instead of at the end of the frame.
    void StartDrawing() const;
    // Waits until everything is drawn. Only for measurements.
    void Finish() const;

    // Sets the target for everything that follows, with its whole area.
    void                 SetTarget(const DrawingTarget& target);
    const DrawingTarget& GetTarget() const { return m_Target; }
    DrawingTarget        GetWindowTarget() const { return { 0, m_Width, m_Height, false }; }

    // Creates a program at the first call, and keeps it.
    Program& GetProgram(std::string_view name, const std::function<std::unique_ptr<Program>()>& make);

    // The finished picture of this frame. Call it between drawing and EndFrame. Black without a GPU.
    ImageData ReadPicture() const;

private:
    SDL_Window* m_Window    = nullptr;
    void*       m_Context   = nullptr;
    void*       m_LastFrame = nullptr;  // signals when the GPU has finished the frame
    std::string m_DriverName;
    bool        m_IsSoftware     = false;
    int         m_Anisotropy     = 1;
    int         m_MostAnisotropy = 1;
    int         m_Width          = 0;
    int         m_Height         = 0;

    DrawingTarget                                                m_Target;
    std::map<std::string, std::unique_ptr<Program>, std::less<>> m_Programs;
};
