#pragma once

#include <cstdint>
#include <filesystem>
#include <string>

// A PEM file with a private key and its certificate chain. All functions throw if they fail.
namespace Certificate
{
// Creates a self-signed certificate. Only the file's owner can read it.
void Make(const std::filesystem::path& file);

// The SHA-256 of the public key, in Base64. Games compare it if there is no certificate chain.
std::string GetPin(const std::filesystem::path& file);

// When it ends, in Unix seconds.
std::int64_t GetEnd(const std::filesystem::path& file);
}
