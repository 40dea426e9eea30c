#pragma once

namespace engine {

constexpr int soundRate = 44100;  // frames a second, of the device and of every clip

}  // namespace engine
