// Makes pictures and the lists of sprites on them known to AssetFiles.
#pragma once

namespace Engine {

void RegisterPictureFiles();

}  // namespace Engine
