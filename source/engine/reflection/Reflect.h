#pragma once

#include "engine/reflection/TypeBuilder.h"

// Describes a class or record for everything that uses names: scene files, JSON, saves, timed calls, messages, animation
// events. Write it in a .cpp file, outside of all namespaces:
//
//     REFLECT(Bowler)
//     {
//         Base<FielderControllerBase>();
//         FIELD(m_BallsLeft);
//         Field("Runs conceded", &Bowler::m_Runs);  // a name of its own
//         METHOD(OnBallDead);
//     }
//
// A component, and any class whose reflected members are private, also needs REFLECTED(Bowler) in its body. Names are keys in
// files and for other devices: never change them, not even misspelt ones.
#define REFLECT(Class)                                                                                                         \
    template <>                                                                                                                \
    void                               TypeBuilder<Class>::Describe();                                                         \
    [[maybe_unused]] static const bool REFLECT_JOIN(s_IsDescribed, __COUNTER__) = TypeBuilder<Class>::Enlist(#Class);          \
    template <>                                                                                                                \
    void TypeBuilder<Class>::Describe()

#define FIELD(member) Field(#member, &Self::member)
// For a handle that may be empty, or that code sets. For any other handle without an object in a scene, the baker reports a
// mistake.
#define OPTIONAL_FIELD(member) OptionalField(#member, &Self::member)
#define METHOD(member) Method(#member, &Self::member)

// Names the values of an enumeration, in any order and number:
//     REFLECT_ENUM(Dismissal, Bowled, Caught, RunOut)
#define REFLECT_ENUM(Enum, ...)                                                                                                \
    REFLECT(Enum)                                                                                                              \
    {                                                                                                                          \
        using enum Enum;                                                                                                       \
        Values(#__VA_ARGS__, { __VA_ARGS__ });                                                                                 \
    }

#define REFLECT_JOIN(a, b) REFLECT_JOIN_NOW(a, b)
#define REFLECT_JOIN_NOW(a, b) a##b
