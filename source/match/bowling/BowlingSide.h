#pragma once

// Saved and sent: never renumber.
enum class BowlingSide { kRoundTheWicket = 0, kOverTheWicket = 1 };
