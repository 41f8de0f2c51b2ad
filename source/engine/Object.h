#pragma once

#include <cstdint>

// Names one object for ever: a slot is used again, but then with the next generation.
struct ObjectId
{
    std::uint32_t slot       = 0;
    std::uint32_t generation = 0;  // 0 never lived

    bool operator==(const ObjectId&) const = default;
    bool GetIsAlive() const;
};

// What scenes own: game objects and components. Remember one by a Handle, never by a pointer.
class Object
{
public:
    Object();
    virtual ~Object();
    Object(const Object&)            = delete;
    Object& operator=(const Object&) = delete;

    ObjectId GetId() const { return m_Id; }

    // True from the call that destroys it, although its memory lasts until the end of the frame.
    bool GetIsDestroyed() const { return !m_Id.GetIsAlive(); }

protected:
    // From here on every handle reads none.
    void Forget();

private:
    ObjectId m_Id;
};
