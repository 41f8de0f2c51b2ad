/*
 * A map of maps whose lookup takes both keys at once and, unlike the [] operator, doesn't insert
 * an empty entry for a missing key.
 */
#pragma once

#include <map>

// Values by two keys: dictionary[first][second].
template <class First, class Second, class Value>
using MultiKeyDictionary = std::map<First, std::map<Second, Value>>;

template <class First, class Second, class Value>
bool ContainsKey(const MultiKeyDictionary<First, Second, Value>& dictionary, const First& first, const Second& second)
{
    const auto found = dictionary.find(first);
    return found != dictionary.end() && found->second.contains(second);
}
