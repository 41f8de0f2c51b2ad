#pragma once

#include <filesystem>
#include <string>

// A PEM file with a private key and its certificate chain. Both functions throw if they fail.
namespace Certificate
{
// Signs its own certificate. Only its owner can read the file.
void Make(const std::filesystem::path& file);

// The SHA-256 of its public key, in Base64: what a game pins in place of a chain.
std::string GetPin(const std::filesystem::path& file);
}
