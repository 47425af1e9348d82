/*
 * Registers the editor's behaviours and hands its functions to the map data and the screen flow;
 * the editor itself is not opened here.
 */
#include "mapeditor/StartMapEditor.h"

#include "mapeditor/MapEditorInterface.h"
#include "mapeditor/MapFiles.h"
#include "screens/flow/FlowParts.h"

void StartMapEditor() {
    engine::AddBehaviourKinds<EditorCamera, MapEditorManager, MapEditorBlockObj, MapEditorInterface, EditorItem>();
    Map::MapData::drawnMap = MapFiles::LoadContent;
    Map::MapData::drawnMaps = MapFiles::LoadList;
    FlowParts::Get().screens.OpenMapEditor = MapEditorInterface::Open;
}
