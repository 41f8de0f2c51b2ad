#pragma once

// The hand that takes the ball. Saved in tables and sent.
enum class HandType { kNone = -1, kBoth, kLeft, kRight };
