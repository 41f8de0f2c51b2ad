#pragma once

#include "engine/files/Bytes.h"
#include "engine/reflection/TypeBuilder.h"

#include <optional>
#include <string>

// Converts any reflected value to bytes, for saves and copies. Records that several pointers share stay shared, even in
// circles, and std::any and derived records keep their types. Objects of scenes (handles, listeners) are left out.
//
// The bytes contain the names of all classes and fields, so old saves can still be read: fields are found by name, numbers are
// converted if they fit, and unknown data is skipped. The bytes may come from anybody: only reflected classes are created, size
// and depth are limited, and a checksum detects damage.

// None, with a message in the log, if the value exceeds the limits for reading.
[[nodiscard]] std::optional<Bytes> WriteGraph(const Type& type, const void* value);

// Explains what is wrong with the bytes, as far as that is possible without their types; none if they are intact.
[[nodiscard]] std::optional<std::string> FindGraphDamage(BytesView bytes);

// Fills `value`. If something is wrong, returns the reason, and the value may be incomplete.
[[nodiscard]] std::optional<std::string> ReadGraph(BytesView bytes, const Type& type, void* value);

template <class T>
[[nodiscard]] std::optional<Bytes> WriteGraph(const T& value)
{
    return WriteGraph(DescribedType<T>(), &value);
}

// None if the bytes are damaged or contain another type; `problem` then has the reason.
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
