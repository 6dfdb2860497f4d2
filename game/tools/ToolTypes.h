// Registers the tools' components, so that scenes and templates can name them.
#pragma once

namespace Zadodir {

void RegisterToolTypes();

}  // namespace Zadodir
