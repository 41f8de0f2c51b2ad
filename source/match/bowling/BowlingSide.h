#pragma once

// Saved and sent: never renumber.
enum class BowlingSide { kRoundTheWicket, kOverTheWicket };
