# The README's pictures: tests/drive --shots docs/pictures docs/pictures.story
display 800 450
seed 7
scene "main menu"
set vorllevel[0] 12
battle 0 0
play 41
shot street.png

scene "main menu"
maxout 6
battle 2 6
play onbossfight == 1 600
play 1.5
shot boss.png

scene "main menu"
maxout 1
set vorlused 1
set vorlpts[1] 4000
scene upgrade
run 1
click btntamafeed
run 1.4
shot den.png

scene "main menu"
set vorllevel[3] 20
battle 7 3
play 8.3
shot hollow.png
