// What stands in for things that aren't there, in one loud colour.
#pragma once

class Material;
class Mesh;
class Renderer;

const Mesh& MissingMesh();  // a box of one unit
const Material& MissingMaterial();
void LogMissing(const Renderer& renderer, const char* what);  // once for each object's name
