// Described records as XML elements:
//
//     <restaurant name="Daybreak" price="5">      simple values are attributes
//       <style color="#ff0000"/>                  a record is a child element
//       <foods> <food value="soup"/> </foods>     a list with Parent("foods"); without a parent its items
//       <cost name="gem" value="3"/>              stand right here, like those of maps and sets
//     </restaurant>
//
// References and assets stay out.
#pragma once

#include "engine/data/Type.h"
#include "engine/platform/XmlDocument.h"

namespace Engine {

// Missing, empty and unreadable values keep their defaults, unknown elements are ignored, lists are always
// replaced. Throws an Error when a key stands twice in a map.
void ReadXml(XmlNode element, const Type& type, void* record);
template <class T>
void ReadXml(XmlNode element, T& record) {
    ReadXml(element, TypeOf<T>(), &record);
}

void WriteXml(XmlNode element, const Type& type, const void* record);
template <class T>
void WriteXml(XmlNode element, const T& record) {
    WriteXml(element, TypeOf<T>(), &record);
}

}  // namespace Engine
