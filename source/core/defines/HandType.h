#pragma once

// Which hand takes the ball. Saved in tables and sent.
enum class HandType { kNone = -1, kBoth, kLeft, kRight };
