/*
 * Gives each object a slot and a generation, which together tell whether an id still refers to it.
 * Forget() raises the slot's generation, so old ids stop matching at once, but the slot itself
 * only becomes free in the destructor.
 */
#include "engine/Object.h"

#include <vector>

namespace
{
// Objects belong to the main thread, and so do their slots.
struct Slots
{
    std::vector<std::uint32_t> generations{ 0 };  // slot 0 is nobody's
    std::vector<std::uint32_t> free;
};

Slots& GetSlots()
{
    static Slots slots;
    return slots;
}
}

bool ObjectId::GetIsAlive() const
{
    return generation != 0 && GetSlots().generations[slot] == generation;
}

Object::Object()
{
    Slots& slots = GetSlots();
    if (slots.free.empty())
    {
        slots.free.push_back(static_cast<std::uint32_t>(slots.generations.size()));
        slots.generations.push_back(1);
    }
    m_Id.slot = slots.free.back();
    slots.free.pop_back();
    m_Id.generation = slots.generations[m_Id.slot];
}

Object::~Object()
{
    Forget();
    GetSlots().free.push_back(m_Id.slot);
}

void Object::Forget()
{
    // A second call changes nothing, so the destructor may follow an earlier Forget().
    if (m_Id.GetIsAlive())
        ++GetSlots().generations[m_Id.slot];
}
