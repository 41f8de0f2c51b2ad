#pragma once

// Sent and compared by number. `Connected` counts as offline: the device has a network, but no server has answered yet.
enum class InternetStatus { Offline, PendingVerification, Error, Mismatch, NetVerified, Slow, Connected };
