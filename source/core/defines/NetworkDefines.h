#pragma once

// Sent and compared by number. `Connected` counts as offline: there is a network, but nobody has seen an answer.
enum class InternetStatus { Offline, PendingVerification, Error, Mismatch, NetVerified, Slow, Connected };
