// Registers the classes of the engine that files can name, and the kinds of files that become assets.
#pragma once

namespace Engine {

void RegisterEngineTypes();  // calling it again does no harm

}  // namespace Engine
