// Structures and numbers that hosts and plug-ins exchange.
#pragma once

#include <cstddef>
#include <cstdint>

// 0 is success; failures are negative and fit into 16 bits.
typedef int HostError;
constexpr HostError HOST_OK = 0;
constexpr HostError HOST_FAILED = -1;
constexpr HostError HOST_OUT_OF_MEMORY = -108;
constexpr HostError HOST_BAD_ARGUMENT = -50;

// Control values: the whole range of 32 bits.
constexpr int32_t HOST_CONTROL_MIN = INT32_MIN;
constexpr int32_t HOST_CONTROL_MAX = INT32_MAX;

struct SHostRect {
    int16_t top, left, bottom, right;
};

struct SHostPoint {
    int16_t vertical, horizontal;
};

// A part of a plug-in's settings as it stands in a project. `size` counts everything, this header included.
// What the host keeps for itself is left alone.
struct SPlugInChunk {
    int32_t size;
    char host1[16];
    int32_t id;
    char host2[32];
    char data[1];
};
constexpr int32_t HOST_CHUNK_HEADER = 56;
static_assert(offsetof(SPlugInChunk, id) == 20 && offsetof(SPlugInChunk, data) == HOST_CHUNK_HEADER);

// Four letters as a number, the first one in the most significant byte.
constexpr int32_t MakeHostId(const char (&letters)[5]) {
    uint32_t id = 0;
    for (int i = 0; i < 4; ++i)
        id = id << 8 | static_cast<unsigned char>(letters[i]);
    return static_cast<int32_t>(id);
}
