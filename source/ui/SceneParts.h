#pragma once

#include "engine/Handle.h"

#include <string_view>

class GameObject;
class Text;

// For optional parts of a scene: these do nothing if the part is missing.
void SetWords(const Handle<Text>& label, std::string_view words);
void SetShown(const Handle<GameObject>& part, bool isShown);

// For words that a choice has changed: they grow and shrink again. Does nothing while they still move.
void PopWords(Text& words);
