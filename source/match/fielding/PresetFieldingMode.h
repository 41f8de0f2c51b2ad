#pragma once

// The mood of a field. Each has a number of types, from 0. Saved and sent.
enum class PresetFieldingMode { kFieldingAttacking, kFieldingDefend, kFieldingNormal };
