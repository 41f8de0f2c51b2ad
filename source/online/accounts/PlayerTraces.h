#pragma once

// What a player leaves on this device beside the save documents. The next one must not find it.
namespace PlayerTraces
{
void DeleteOfAccount();   // whenever somebody else may play on, also with the progress of this device
void DeleteOfProgress();  // when the progress is deleted: the next player begins anew
}
