#include "engine/drawing/BonePoses.h"

#include "engine/drawing/Device.h"
#include "engine/drawing/Program.h"
#include "engine/drawing/shaders/Common.h"

#include <GLES3/gl3.h>

namespace
{
// On all known GPUs, a block can begin at a multiple of this many bytes.
constexpr std::size_t RowsPerStep = 256 / sizeof(Vector4);
constexpr std::size_t RowsInBlock = BoneLimit * 3;
}

BonePoses::~BonePoses()
{
    if (m_Buffer && Device::GetIsRunning())
        glDeleteBuffers(1, &m_Buffer);
}

void BonePoses::Clear()
{
    m_Rows.clear();
    m_Poses.clear();
}

const BonePoses::Pose* BonePoses::Find(ObjectId root, std::size_t skeleton) const
{
    // The parts of one person usually follow each other.
    const auto found = std::find_if(m_Poses.rbegin(), m_Poses.rend(),
                                    [&](const Pose& pose) { return pose.root == root && pose.skeleton == skeleton; });
    return found != m_Poses.rend() ? &*found : nullptr;
}

std::uint32_t BonePoses::Add(std::size_t boneCount)
{
    const std::size_t first = (m_Rows.size() + RowsPerStep - 1) / RowsPerStep * RowsPerStep;
    m_Rows.resize(first + boneCount * 3);
    return static_cast<std::uint32_t>(first);
}

void BonePoses::Upload()
{
    if (m_Rows.empty())
        return;
    // Shaders always see a whole block, even for the last mesh.
    m_Rows.resize(m_Rows.size() + RowsInBlock);
    if (!m_Buffer)
        glGenBuffers(1, &m_Buffer);
    glBindBuffer(GL_UNIFORM_BUFFER, m_Buffer);
    glBufferData(GL_UNIFORM_BUFFER, static_cast<GLsizeiptr>(m_Rows.size() * sizeof(Vector4)), m_Rows.data(), GL_STREAM_DRAW);
}

void BonePoses::Use(std::uint32_t first) const
{
    glBindBufferRange(GL_UNIFORM_BUFFER, Program::BonesBlock, m_Buffer, static_cast<GLintptr>(first * sizeof(Vector4)),
                      RowsInBlock * sizeof(Vector4));
}
