#include "engine/drawing/Device.h"

#include "engine/Log.h"
#include "engine/drawing/Program.h"

#include <GLES3/gl3.h>
// Needs the types of the header above
#include <GLES2/gl2ext.h>
#include <SDL.h>
#include <malloc.h>
#include <sys/mman.h>
#include <unistd.h>

namespace
{
// Drawing without a GPU allocates some hundred megabytes per second. The system is slow to provide memory, especially in small
// pages and on virtual machines, and asking for it in every frame costs two thirds of the speed. So there is one heap with
// large pages, which keeps its memory.
void KeepMemory()
{
    constexpr int           HeapBytes  = 640 << 20;  // address space; memory is only taken when used
    constexpr int           FirstBytes = 16 << 20;   // more than is free now, to force the heap to grow
    constexpr std::uint64_t PageBytes  = 2 << 20;
    // Larger blocks are pictures, which would leave large gaps in the heap.
    constexpr int           OwnPagesFromBytes = 512 << 10;

    mallopt(M_ARENA_MAX, 1);
    mallopt(M_TRIM_THRESHOLD, std::numeric_limits<int>::max());
    mallopt(M_MMAP_THRESHOLD, 2 * FirstBytes);
    mallopt(M_TOP_PAD, HeapBytes);
    void* const first = std::malloc(FirstBytes);
    const auto  start = (reinterpret_cast<std::uintptr_t>(first) + PageBytes - 1) / PageBytes * PageBytes;
    const auto  end   = reinterpret_cast<std::uintptr_t>(sbrk(0));
    if (first && start < end)
        madvise(reinterpret_cast<void*>(start), end - start, MADV_HUGEPAGE);
    std::free(first);
    mallopt(M_TOP_PAD, 0);
    mallopt(M_MMAP_THRESHOLD, OwnPagesFromBytes);
}

constexpr GLuint64 LongestFrameNanoseconds = 1'000'000'000;  // if the driver hangs, the game must continue

std::string ReadDriverText(GLenum name)
{
    const GLubyte* text = glGetString(name);
    return text ? reinterpret_cast<const char*>(text) : "";
}

bool GetIsSoftwareDriver(const std::string& name)
{
    return name.find("llvmpipe") != std::string::npos || name.find("softpipe") != std::string::npos ||
           name.find("SwiftShader") != std::string::npos;
}
}

void Device::RequestWindowFormat()
{
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_PROFILE_MASK, SDL_GL_CONTEXT_PROFILE_ES);
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_MAJOR_VERSION, 3);
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_MINOR_VERSION, 0);
    // Multisampled pictures are copied to the window, which requires equal formats.
    for (const SDL_GLattr channel : { SDL_GL_RED_SIZE, SDL_GL_GREEN_SIZE, SDL_GL_BLUE_SIZE, SDL_GL_ALPHA_SIZE })
        SDL_GL_SetAttribute(channel, 8);
    SDL_GL_SetAttribute(SDL_GL_DEPTH_SIZE, 0);
}

Device::Device(SDL_Window* window, int width, int height)
    : m_Window(window)
    , m_Width(width)
    , m_Height(height)
{
    if (!window)
        return;

    m_Context = SDL_GL_CreateContext(window);
    if (!m_Context)
    {
        Log::Error(std::string("The graphics driver can't do OpenGL ES 3.0 (") + SDL_GetError() + "). Nothing is drawn.");
        return;
    }

    m_DriverName = ReadDriverText(GL_RENDERER) + ", " + ReadDriverText(GL_VERSION);
    m_IsSoftware = GetIsSoftwareDriver(m_DriverName);
    if (m_IsSoftware)
        KeepMemory();
    else if (SDL_GL_ExtensionSupported("GL_EXT_texture_filter_anisotropic"))
        glGetIntegerv(GL_MAX_TEXTURE_MAX_ANISOTROPY_EXT, &m_MostAnisotropy);
    SetWaitsForScreen(true);
    BeginFrame();
    Log::Info("Drawing with " + m_DriverName + ".");
}

Device::~Device()
{
    m_Programs.clear();
    if (m_Context)
        SDL_GL_DeleteContext(m_Context);
}

void Device::SetWaitsForScreen(bool isWaiting)
{
    if (m_Context)
        SDL_GL_SetSwapInterval(isWaiting ? 1 : 0);
}

void Device::BeginFrame()
{
    if (m_Context)
        SDL_GL_GetDrawableSize(m_Window, &m_Width, &m_Height);
    SetTarget(GetWindowTarget());
}

void Device::EndFrame()
{
    if (!m_Context)
        return;

    // The GPU may still draw this frame while the game prepares the next one, but not more: the batsman would see the ball
    // late, and in offscreen runs, frames would accumulate.
    const auto before = static_cast<GLsync>(std::exchange(m_LastFrame, glFenceSync(GL_SYNC_GPU_COMMANDS_COMPLETE, 0)));
    glFlush();
    SDL_GL_SwapWindow(m_Window);
    if (before)
    {
        glClientWaitSync(before, 0, LongestFrameNanoseconds);
        glDeleteSync(before);
    }
}

void Device::StartDrawing() const
{
    // Without this, phone GPUs would have to write out an unfinished picture and read it again.
    if (m_IsSoftware)
        glFlush();
}

void Device::Finish() const
{
    if (m_Context)
        glFinish();
}

void Device::SetTarget(const DrawingTarget& target)
{
    m_Target = target;
    if (!m_Context)
        return;
    glBindFramebuffer(GL_FRAMEBUFFER, target.frameId);
    glViewport(0, 0, target.width, target.height);
}

Program& Device::GetProgram(std::string_view name, const std::function<std::unique_ptr<Program>()>& make)
{
    const auto found = m_Programs.find(name);
    return found != m_Programs.end() ? *found->second : *m_Programs.emplace(name, make()).first->second;
}

ImageData Device::ReadPicture() const
{
    ImageData picture(m_Width, m_Height);
    if (!m_Context)
        return picture;

    ImageData fromBelow(m_Width, m_Height);
    glBindFramebuffer(GL_FRAMEBUFFER, 0);
    glPixelStorei(GL_PACK_ALIGNMENT, 1);
    glReadPixels(0, 0, m_Width, m_Height, GL_RGBA, GL_UNSIGNED_BYTE, fromBelow.pixels.data());
    for (int y = 0; y < m_Height; ++y)
        std::memcpy(picture.At(0, y), fromBelow.At(0, m_Height - 1 - y), static_cast<std::size_t>(m_Width) * 4);
    for (std::size_t i = 3; i < picture.pixels.size(); i += 4)
        picture.pixels[i] = 255;
    return picture;
}
