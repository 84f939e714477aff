// One function for each kind of list, each in a source file of its own. The table in generate_main.cpp names them.
#pragma once

class Job;

void GenerateEvents(Job& job);
void GenerateLayouts(Job& job);
void GenerateRecords(Job& job);
