#pragma once

#include "engine/Handle.h"

#include <string_view>

class GameObject;
class Text;

// For parts that a scene may have left out: then nothing happens.
void SetWords(const Handle<Text>& label, std::string_view words);
void SetShown(const Handle<GameObject>& part, bool isShown);
