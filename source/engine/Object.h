#pragma once

#include <cstdint>

// Identifies an object uniquely. Slots are reused, but with a new generation.
struct ObjectId
{
    std::uint32_t slot       = 0;
    std::uint32_t generation = 0;  // 0: never existed

    bool operator==(const ObjectId&) const = default;
    bool GetIsAlive() const;
};

// The base of game objects and components, which scenes own. Store a Handle to it, never a pointer.
class Object
{
public:
    Object();
    virtual ~Object();
    Object(const Object&)            = delete;
    Object& operator=(const Object&) = delete;

    ObjectId GetId() const { return m_Id; }

    // True as soon as it is destroyed, although its memory stays until the end of the frame.
    bool GetIsDestroyed() const { return !m_Id.GetIsAlive(); }

protected:
    // After this, all handles to it are null.
    void Forget();

private:
    ObjectId m_Id;
};
