// Writes bundles into the folder of the bundles that ship with the game.
#pragma once

#include <string>
#include <vector>

#include "engine/assets/Bundle.h"
#include "engine/platform/Files.h"
#include "game/core/bundles/NetUtils.h"

inline void WriteShippedBundle(const std::string& name, const std::vector<Engine::BundleFile>& files) {
    std::string path = Zadodir::NetUtils::GetClientUrlByBundleName(Tarvik::BundlesType::HD, name);
    Engine::FileSystem::Current().MakeFolder(path.substr(0, path.rfind('/')));
    Engine::FileSystem::Current().Write(path, Engine::WriteBundle(files));
}

// Adds a visitor, since a kitchen doesn't open without one. Returns the config that names the visitor.
// BundleConfig must list "visitor_guest".
inline Engine::BundleFile ShipVisitor(const std::string& restaurant) {
    WriteShippedBundle("visitor_guest",
                       {{"Visitor_Guest.template",
                         "Guest + VisitorViewPoolItem + VisitorView\n"
                         "  Figure + Skeleton data=guest-moods + SceneSkeletonWrapper\n"},
                        {"guest-moods.skeleton",
                         "bones\n  body\nslots\n  body\nanimations\n  idle length=1\n  wait length=1\n"
                         "  angry length=1\n  happy length=1\n  sulk length=1\n"}});
    return {"Configs/Main/VisitorsConfig.xml",
            "<root><visitors><visitor name='Guest'/></visitors>"
            "<restaurants_visitors max_visitors_per_restaurant='1'><restaurant name='" +
                restaurant + "'><visitor name='Guest'/></restaurant></restaurants_visitors></root>"};
}
