// Everything of the engine that files can name.
#pragma once

namespace Engine {

void RegisterEngineTypes();  // once is enough, again does no harm

}  // namespace Engine
