// Registers everything of the engine that files can name.
#pragma once

namespace Engine {

void RegisterEngineTypes();  // calling it again does no harm

}  // namespace Engine
