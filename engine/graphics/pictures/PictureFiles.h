// Lets AssetFiles read pictures and lists of sprites.
#pragma once

namespace Engine {

void RegisterPictureFiles();

}  // namespace Engine
