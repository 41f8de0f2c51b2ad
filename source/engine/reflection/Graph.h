#pragma once

#include "engine/files/Bytes.h"
#include "engine/reflection/TypeBuilder.h"

#include <optional>
#include <string>

// Any reflected value as bytes, for saves and copies: records that several pointers share stay shared, also in a circle,
// and mixed values (std::any) and derived records keep their types. What belongs to a scene (handles, listeners) is left
// out.
//
// The bytes name every class and field that they hold, so old saves stay readable: fields are found by name, numbers
// change their type where they fit, and what the program no longer knows is skipped. Bytes may come from anybody: only
// reflected classes are built, within limits on size and depth, and one changed byte is noticed.

// None, with a message in the log, for a value beyond the limits of reading.
[[nodiscard]] std::optional<Bytes> WriteGraph(const Type& type, const void* value);

// What is wrong with the bytes, as far as that shows without knowing what they hold; nothing if they are as they were written.
[[nodiscard]] std::optional<std::string> FindGraphDamage(BytesView bytes);

// Fills the value and answers nothing, or says what is wrong; the value may then be filled in part.
[[nodiscard]] std::optional<std::string> ReadGraph(BytesView bytes, const Type& type, void* value);

template <class T>
[[nodiscard]] std::optional<Bytes> WriteGraph(const T& value)
{
    return WriteGraph(DescribedType<T>(), &value);
}

// None, with the reason in `problem`, if the bytes are damaged or hold something else.
template <class T>
[[nodiscard]] std::optional<T> ReadGraph(BytesView bytes, std::string& problem)
{
    std::optional<T> value(std::in_place);
    if (std::optional<std::string> found = ReadGraph(bytes, DescribedType<T>(), &*value))
    {
        problem = std::move(*found);
        value.reset();
    }
    return value;
}

// A copy that shares no record with the original.
template <class T>
[[nodiscard]] T CopyGraph(const T& value)
{
    std::string                problem;
    const std::optional<Bytes> bytes = WriteGraph(value);
    return bytes ? ReadGraph<T>(*bytes, problem).value_or(T{}) : T{};
}
