// Registers the classes of the tools that files can name.
#pragma once

namespace Zadodir {

void RegisterToolTypes();

}  // namespace Zadodir
