// Writes a video with 24 frames per second, red on the left and blue on the right.
#pragma once

#include "engine/platform/Files.h"
#include "tools/video/VideoWriter.h"

// `sound` is the content of an OGG file; empty: none.
inline void WriteSmallClip(const std::string& path, int pictures, const std::string& sound = {}) {
    Tools::VideoWriter writer(40, 24, 24, 63);
    Engine::Picture picture(40, 24, {1, 0, 0, 1});
    for (int y = 0; y < 24; ++y)
        for (int x = 20; x < 40; ++x) picture.Set(x, y, {0, 0, 1, 1});
    for (int i = 0; i < pictures; ++i) writer.Add(picture);
    Engine::FileSystem::Current().Write(path, writer.Finish(sound));
}
